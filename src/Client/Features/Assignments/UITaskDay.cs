/*
 * Feeds the home tasks and the week card into DayTaskWindow and reports the video offers of two
 * tasks as ad events. Fill reports an offer when it first appears and Watch reports the tap on it,
 * while the work itself stays with the base methods. The set offered keeps later refills from
 * reporting the same offer again.
 */
namespace Halvost.UI;

/// <summary>The tasks of the day, a page of <see cref="UIPictorialBookTab"/>.</summary>
[Window(Constants.UIMiddleOrder)]
public sealed class UITaskDay : DayTaskWindow<UITaskDayComps>
{
    const int WeekCardName = 5004001;
    const int LevelTask = (int)TaskActionType.UngradeSlime, LastTask = (int)TaskActionType.DayTask;

    /// <summary>Tasks whose video has been reported as offered since the window opened.</summary>
    readonly HashSet<int> offered = [];

    protected override RecycleList Rows => Comps.mLVSRectRows;
    protected override Text Time => Comps.mTmpTime;
    protected override IReadOnlyList<IDayTask> Tasks => DataMgr.Inst.GetAssignmentDailyList();
    protected override MapField<int, int> Progress => DataMgr.Inst.Data.AssignmentDaily;
    protected override RepeatedField<int> Claimed => DataMgr.Inst.Data.AssignmentDailyReceives;
    protected override bool HasCard => DataMgr.Inst.IsBuyWeekCard();
    protected override int CardName => WeekCardName;
    protected override IReadOnlyList<Type> Way => [typeof(UIPictorialBookTab)];
    protected override Task<(bool Ok, RepeatedField<Buf.DeltaProps>? Drops)> Claim(int id) => DataMgr.Inst.ReceiveAssignmentDaily(id);

    protected override void OnRefresh()
    {
        // Must come before the base call, which fills the rows and may already report; cleared
        // afterwards, the next fill would report those offers twice.
        offered.Clear();
        Listen<AssignmentDailyChange>(_ => Fill());
        base.OnRefresh();
    }

    protected override void Fill(TaskCellComps cell, IDayTask task)
    {
        base.Fill(cell, task);
        // A task without a progress entry counts as not offered. Add returns false for an id
        // already in the set, which stops the second report.
        var isOffered = task.ReceiveType == ByVideo && !Claimed.Contains(task.Id) && Progress.TryGetValue(task.Id, out var count) && count >= task.NumRequire;
        if (isOffered && offered.Add(task.Id)) Report(task, AdjustPointType.T2_dailytaskT1_video_ad_imp, AdjustPointType.T2_dailytaskT2_video_ad_imp);
    }

    protected override void Watch(IDayTask task, TaskCellComps cell)
    {
        Report(task, AdjustPointType.T2_dailytaskT1_video_ad_click, AdjustPointType.T2_dailytaskT2_video_ad_click);
        base.Watch(task, cell);
    }

    static void Report(IDayTask task, AdjustPointType first, AdjustPointType second)
    {
        // Other task ids are passed over; LevelTask sends the first event and LastTask the second.
        if (task.Id is LevelTask or LastTask) AdjustEventHelp.Current?.AdjustEvent(task.Id == LevelTask ? first : second);
    }
}

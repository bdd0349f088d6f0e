/*
 * Feeds the mine's tasks and the VIP card into DayTaskWindow, and refills the rows when either the
 * task progress or the mine's data changes. Its Fill lets the base draw the row and then replaces
 * the amount for ore rewards.
 */
namespace Halvost.UI;

/// <summary>The mine's tasks of the day.</summary>
[Window(Constants.UIMiddleBottomOrder)]
public sealed class UITaskDayMine : DayTaskWindow<UITaskDayMineComps>
{
    const int VipCardName = 5004002;

    protected override RecycleList Rows => Comps.mLVSRectRows;
    protected override Text Time => Comps.mTmpTime;
    protected override IReadOnlyList<IDayTask> Tasks => DataMgr.Inst.GetAssignmentMineDailyList();
    protected override MapField<int, int> Progress => DataMgr.Inst.Data.AssignmentMineDaily;
    protected override RepeatedField<int> Claimed => DataMgr.Inst.Data.AssignmentMineDailyReceives;
    protected override bool HasCard => DataMgr.Inst.IsBuyVipCard();
    protected override int CardName => VipCardName;
    /// <summary>
    /// This window is in the list too, so going to the shop closes both it and the mine.
    /// </summary>
    protected override IReadOnlyList<Type> Way => [typeof(UITaskDayMine), typeof(UIMineGame)];
    protected override Task<(bool Ok, RepeatedField<Buf.DeltaProps>? Drops)> Claim(int id) => DataMgr.Inst.ReceiveAssignmentMineDaily(id);

    protected override void OnRefresh()
    {
        Listen<AssignmentMineDailyChange>(_ => Fill());
        Listen<MineDataChange>(_ => Fill());
        base.OnRefresh();
    }

    /// <summary>Ore comes with the miner's bonus.</summary>
    protected override void Fill(TaskCellComps cell, IDayTask task)
    {
        // The base writes the plain amount from the table, so it has to run first; afterwards it
        // would overwrite the amount with the bonus.
        base.Fill(cell, task);
        var ore = (int)task.Reward.Num;
        if (task.Reward.CfgProps.Type == PropsType.OreCube) cell.mRewardPropCompsReward.SetProp(task.Reward.DropsId, DataMgr.Inst.GetMineAdditionOreCube(ore));
    }
}

namespace Halvost.Game;

public sealed partial class DataMgr
{
    public void CheckChapterGiftRedPoint() => Badge(CheckChapterBadge).Ask();

    [Badge]
    void CheckChapterBadge() => Show(RedDotMgr.ChapterGift, IsOpen(SystemUnLockType.DogAdvGuide) &&
        TableMgr.Tables.TbDogAdvGuide.DataList.Exists(g => g.StageId <= PassedMainStage && !IsRecChapterGiftData(g.StageId)));

    public bool IsRecChapterGiftData(int stageId) => Data.ChapterGift.Contains(stageId);

    /// <summary>Seconds left of the diary; 0 before it starts.</summary>
    public int GetActivityByDiary7EndTime() => Diary7Service.Inst.Data.StartTime is var start and > 0 ? (int)(DiaryDays.End(start) - TimeHelper.GetTimeStamp()) : 0;

    /// <summary>Whether a day of the diary is still to come. Its first day is 1.</summary>
    public bool ActivityByDiary7IsLock(int day) => !DiaryDays.HasCome(Diary7Service.Inst.Data.StartTime, day, TimeHelper.GetTimeStamp());

    public (bool IsDone, int Progress) CheckAssigmentProgress(CfgAssignmentDiary task)
    {
        var count = Diary7Service.Inst.Data.ProgressMap.TryGetValue(task.Id, out var progress) ? progress : 0;
        return (count >= task.NumRequire, count);
    }

    /// <summary>Done, not claimed, and not behind a video.</summary>
    public bool CanClaim(CfgAssignmentDiary task) =>
        !Diary7Service.Inst.Data.ReceiveAssignmentIds.Contains(task.Id) && CheckAssigmentProgress(task).IsDone && SystemUnLockMgr.Inst.CheckItemIsUnlocked(task.LockCfg);

    public void RefActivityRedPoint() => Badge(CheckActivityBadge).Ask();

    [Badge]
    void CheckActivityBadge()
    {
        ShowOnly(RedDotMgr.ActivityDiary7, DiaryBadge());
        ShowOnly(RedDotMgr.ActivityMoxiGrowUp, GrowUpBadge());
        if (GetActivityByDiary7EndTime() is var left and > 0) Badge(CheckActivityBadge).AskIn(left);
    }

    RedDotType? DiaryBadge()
    {
        if (!IsOpen(SystemUnLockType.Diary7) || GetActivityByDiary7EndTime() < 1) return null;
        var data = Diary7Service.Inst.Data;
        RedDotType? badge = null;
        foreach (var task in TableMgr.Tables.TbAssignmentDiary.DataList)
        {
            if (ActivityByDiary7IsLock(task.Day)) continue;
            if (CanClaim(task)) return RedDotType.RedDot;
            if (!SystemUnLockMgr.Inst.CheckItemIsUnlocked(task.LockCfg)) badge = RedDotType.Ad;
        }
        return TableMgr.Tables.TbAssignmentDiaryExtra.DataList.Exists(e => !data.ReceiveExtraRewardIds.Contains(e.Id) && data.ReceiveAssignmentIds.Count >= e.Progress)
            ? RedDotType.RedDot
            : badge;
    }

    static RedDotType? GrowUpBadge()
    {
        var data = MoxiGrowUpService.Inst.Data;
        var next = TableMgr.Tables.TbAssignmentGrowUp.DataList.Find(t => t.Id > data.ReceiveIds.DefaultIfEmpty().Max());
        if (next is null || !IsOpen(SystemUnLockType.MoxiGrowUp) || (data.ProgressMap.TryGetValue(next.Id, out var count) ? count : 0) < next.NumRequire) return null;
        return next.LockCfg.LockType == LockType.Ad && !SystemUnLockMgr.Inst.CheckItemIsUnlocked(next.LockCfg) ? RedDotType.Ad : RedDotType.RedDot;
    }
}

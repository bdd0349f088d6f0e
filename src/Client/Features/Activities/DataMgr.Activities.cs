using Buf;
using Cfg;
using Halvost.Rules;
using Halvost.UI;

namespace Halvost.Game;

public sealed partial class DataMgr
{
    public void CheckChapterGiftRedPoint() => Badge(CheckChapterBadge).Ask();

    [Badge]
    void CheckChapterBadge() => Show(RedDotMgr.ChapterGift, IsOpen(SystemUnLockType.DogAdvGuide) &&
        TableMgr.Tables.TbDogAdvGuide.DataList.Exists(g => g.StageId <= PassedMainStage && !Data.ChapterGift.Contains(g.StageId)));

    /// <summary>Seconds left of the diary; 0 before it starts.</summary>
    public int GetActivityByDiary7EndTime() => Diary7Service.Inst.Data.StartTime is var start and > 0
        ? (int)(start + TableMgr.Tables.TbCommon.Data.ActivityDiaryDay * GameCalendar.Day - TimeHelper.GetTimeStamp())
        : 0;

    /// <summary>Whether a day of the diary is still to come. Its first day is 1.</summary>
    public bool ActivityByDiary7IsLock(int day) =>
        GameCalendar.DayNumber(TimeHelper.GetTimeStamp()) - GameCalendar.DayNumber(Diary7Service.Inst.Data.StartTime) < day - 1;

    public void RefActivityRedPoint() => Badge(CheckActivityBadge).Ask();

    [Badge]
    void CheckActivityBadge()
    {
        ShowOnly(RedDotMgr.ActivityDiary7, DiaryBadge());
        ShowOnly(RedDotMgr.ActivityMoxiGrowUp, GrowUpBadge());
    }

    RedDotType? DiaryBadge()
    {
        if (!IsOpen(SystemUnLockType.Diary7) || GetActivityByDiary7EndTime() < 1) return null;
        var data = Diary7Service.Inst.Data;
        RedDotType? badge = null;
        foreach (var task in TableMgr.Tables.TbAssignmentDiary.DataList)
        {
            if (ActivityByDiary7IsLock(task.Day)) continue;
            if (!SystemUnLockMgr.Inst.CheckItemIsUnlocked(task.LockCfg)) badge = RedDotType.Ad;
            else if (!data.ReceiveAssignmentIds.Contains(task.Id) && (data.ProgressMap.TryGetValue(task.Id, out var count) ? count : 0) >= task.NumRequire) return RedDotType.RedDot;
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

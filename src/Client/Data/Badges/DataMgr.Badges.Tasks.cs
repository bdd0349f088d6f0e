/*
 * Works out the badges for rewards that wait in stages, daily tasks, the mine, activities,
 * chapters and mail. The checks compare progress, passed stages and dates with the tables and
 * leave out what has been claimed. TaskBadge, DiaryBadge and GrowUpBadge return a kind of sign or
 * null, which ShowOnly turns into one sign or none. In the first two, a reward that can be taken
 * outranks one that needs a video, so they go on searching after finding the latter.
 */
using Buf;
using Cfg;
using Halvost.Rules;
using Halvost.UI;

namespace Halvost.Game;

// Badges of rewards that wait, by tasks, days and offers.
public sealed partial class DataMgr
{
    /// <summary>
    /// Values of ReceiveType as TaskBadge reads them. A task with another value needs neither video
    /// nor card.
    /// </summary>
    const int byVideo = 1, byCard = 2;

    void CheckStageBadge()
    {
        // A door type without a red dot name has no badge and is passed over. For the rest, one
        // key or one free entry today is enough.
        foreach (var door in TableMgr.Tables.TbDungeonEnter.DataList)
            if (RedDotMgr.GetStageRedDotName(door.Type) is { } node)
                Show(node, IsOpen(door.UnLockType) && (GetPropsNum(door.KeyPropsId).Sign > 0 || StageService.Inst.GetDailyFreeNum(door.Type) > 0));
        Show(RedDotMgr.TraitFreeItem, IsOpen(SystemUnLockType.TraitStage) && !StageService.Inst.StageData.GotTraitDailyItem);
    }

    /// <summary>
    /// The rows are turned into plain tuples because the daily and mine tables have different row
    /// types, and so both can go through TaskBadge. Here the week card opens the card tasks; for
    /// the mine it is the VIP card.
    /// </summary>
    void CheckDailyBadge() => ShowOnly(RedDotMgr.AssignmentDay, !IsOpen(SystemUnLockType.DailyQuest) ? null : TaskBadge(
        TableMgr.Tables.TbAssignmentDay.DataList.Select(t => (t.Id, t.Condition, t.ReceiveType, t.NumRequire)),
        AssignmentDailyService.Inst.Data.ProgressMap, AssignmentDailyService.Inst.Data.ReceiveIds, IsBuyWeekCard()));

    void CheckMineDailyBadge() => ShowOnly(RedDotMgr.MineTaskDay, !IsOpen(SystemUnLockType.Mine) ? null : TaskBadge(
        TableMgr.Tables.TbAssignmentDayMine.DataList.Select(t => (t.Id, t.Condition, t.ReceiveType, t.NumRequire)),
        MineService.Inst.Data.DailyProgressMap, MineService.Inst.Data.DailyReceiveIds, IsBuyVipCard()));

    /// <summary>A dot for a reward that can be claimed; else the sign of a video that brings one.</summary>
    static RedDotType? TaskBadge(IEnumerable<(int Id, SystemUnLockType Condition, int ReceiveType, int Goal)> tasks, IDictionary<int, int> progress, ICollection<int> claimed, bool hasCard)
    {
        RedDotType? badge = null;
        foreach (var (id, condition, type, goal) in tasks)
        {
            // Progress that was never recorded counts as 0. With a goal of 5, a count of 4 is
            // skipped and 5 goes on to the test of the system the task belongs to.
            if (claimed.Contains(id) || type == byCard && !hasCard || (progress.TryGetValue(id, out var count) ? count : 0) < goal) continue;
            if (condition != SystemUnLockType.None && !IsOpen(condition)) continue;
            // Nothing outranks a plain reward, so the search ends here. A video task is only
            // remembered, since a later row may still bring a dot.
            if (type != byVideo) return RedDotType.RedDot;
            badge = RedDotType.Ad;
        }
        return badge;
    }

    void CheckBoomBadge()
    {
        var boom = Data.AssignmentBoom;
        var set = AssignmentBoomTaskIsOpenning() ? TableMgr.Tables.TbAssignmentBoom.GetOrDefault(boom.StartCfgId) : null;
        // Receives holds positions in TaskStageId, not stage ids. With stages 10, 20 and 30, stage
        // 20 passed and position 0 claimed, position 1 lights the badge. Changing the order of
        // that list would change what stored claims mean.
        Show(RedDotMgr.AssignmentBoom, set is not null && set.TaskStageId.Where((stage, i) => stage <= PassedMainStage && !boom.Receives.Contains(i)).Any());
    }

    /// <summary>
    /// Claims go by the stage id itself here, unlike those of AssignmentBoom.
    /// </summary>
    void CheckChapterBadge() => Show(RedDotMgr.ChapterGift, IsOpen(SystemUnLockType.DogAdvGuide) &&
        TableMgr.Tables.TbDogAdvGuide.DataList.Exists(g => g.StageId <= PassedMainStage && !Data.ChapterGift.Contains(g.StageId)));

    /// <summary>Seconds left of the diary; 0 before it starts.</summary>
    public int GetActivityByDiary7EndTime() => Diary7Service.Inst.Data.StartTime is var start and > 0
        ? (int)(start + TableMgr.Tables.TbCommon.Data.ActivityDiaryDay * GameCalendar.Day - TimeHelper.GetTimeStamp())
        : 0;

    /// <summary>Whether a day of the diary is still to come. Its first day is 1.</summary>
    public bool ActivityByDiary7IsLock(int day) =>
        GameCalendar.DayNumber(TimeHelper.GetTimeStamp()) - GameCalendar.DayNumber(Diary7Service.Inst.Data.StartTime) < day - 1;

    void CheckActivityBadge()
    {
        ShowOnly(RedDotMgr.ActivityDiary7, DiaryBadge());
        ShowOnly(RedDotMgr.ActivityMoxiGrowUp, GrowUpBadge());
    }

    RedDotType? DiaryBadge()
    {
        // Before the start and after the end GetActivityByDiary7EndTime gives less than 1, so this
        // one test covers both.
        if (!IsOpen(SystemUnLockType.Diary7) || GetActivityByDiary7EndTime() < 1) return null;
        var data = Diary7Service.Inst.Data;
        RedDotType? badge = null;
        foreach (var task in TableMgr.Tables.TbAssignmentDiary.DataList)
        {
            // Days are counted by the calendar. With a start on day number 100 and today 102, the
            // difference is 2: diary day 3 is open, and day 4 is still to come and adds no sign.
            if (ActivityByDiary7IsLock(task.Day)) continue;
            if (!SystemUnLockMgr.Inst.CheckItemIsUnlocked(task.LockCfg)) badge = RedDotType.Ad;
            else if (!data.ReceiveAssignmentIds.Contains(task.Id) && (data.ProgressMap.TryGetValue(task.Id, out var count) ? count : 0) >= task.NumRequire) return RedDotType.RedDot;
        }
        // The extra rewards go by how many tasks were claimed, not by how many were finished. One
        // that is due outranks the video sign found above.
        return TableMgr.Tables.TbAssignmentDiaryExtra.DataList.Exists(e => !data.ReceiveExtraRewardIds.Contains(e.Id) && data.ReceiveAssignmentIds.Count >= e.Progress)
            ? RedDotType.RedDot
            : badge;
    }

    static RedDotType? GrowUpBadge()
    {
        var data = MoxiGrowUpService.Inst.Data;
        // DefaultIfEmpty supplies 0 when nothing was claimed; Max would throw on an empty list.
        // With 1, 2 and 3 claimed, the first row above 3 is taken, so the table has to be in order
        // of id.
        var next = TableMgr.Tables.TbAssignmentGrowUp.DataList.Find(t => t.Id > data.ReceiveIds.DefaultIfEmpty().Max());
        if (next is null || !IsOpen(SystemUnLockType.MoxiGrowUp) || (data.ProgressMap.TryGetValue(next.Id, out var count) ? count : 0) < next.NumRequire) return null;
        // The goal is already met here, so the sign only tells how to claim: by video while an ad
        // lock is closed, otherwise directly.
        return next.LockCfg.LockType == LockType.Ad && !SystemUnLockMgr.Inst.CheckItemIsUnlocked(next.LockCfg) ? RedDotType.Ad : RedDotType.RedDot;
    }

    void CheckMailBadge()
    {
        // Read once, so that all mails are judged by the same moment. Both ends count: a mail is
        // valid in its first and in its last second.
        var now = TimeHelper.GetTimeStamp();
        Show(RedDotMgr.Mail, IsOpen(SystemUnLockType.Mail) &&
            EmailService.Inst.Data.Any(m => m.MailState is not (MailState.Read or MailState.Receive) && m.StartTime <= now && m.EndTime >= now));
    }
}

namespace Halvost.Game;

public sealed partial class DataMgr
{
    const int byVideo = 1, byCard = 2;

    public void RefAssignmentDailyRedPoint() => Badge(CheckDailyBadge).Ask();

    [Badge]
    void CheckDailyBadge() => ShowOnly(RedDotMgr.AssignmentDay, !IsOpen(SystemUnLockType.DailyQuest) ? null : TaskBadge(
        TableMgr.Tables.TbAssignmentDay.DataList.Select(t => (t.Id, t.Condition, t.ReceiveType, t.NumRequire)),
        AssignmentDailyService.Inst.Data.ProgressMap, AssignmentDailyService.Inst.Data.ReceiveIds, IsBuyWeekCard()));

    public void RefAssignmentMineDailyRedPoint() => Badge(CheckMineDailyBadge).Ask();

    [Badge]
    void CheckMineDailyBadge() => ShowOnly(RedDotMgr.MineTaskDay, !IsOpen(SystemUnLockType.Mine) ? null : TaskBadge(
        TableMgr.Tables.TbAssignmentDayMine.DataList.Select(t => (t.Id, t.Condition, t.ReceiveType, t.NumRequire)),
        MineService.Inst.Data.DailyProgressMap, MineService.Inst.Data.DailyReceiveIds, IsBuyVipCard()));

    /// <summary>A dot for a reward that can be claimed; else the sign of a video that brings one.</summary>
    static RedDotType? TaskBadge(IEnumerable<(int Id, SystemUnLockType Condition, int ReceiveType, int Goal)> tasks, IDictionary<int, int> progress, ICollection<int> claimed, bool hasCard)
    {
        RedDotType? badge = null;
        foreach (var (id, condition, type, goal) in tasks)
        {
            if (claimed.Contains(id) || type == byCard && !hasCard || (progress.TryGetValue(id, out var count) ? count : 0) < goal) continue;
            if (condition != SystemUnLockType.None && !IsOpen(condition)) continue;
            if (type != byVideo) return RedDotType.RedDot;
            badge = RedDotType.Ad;
        }
        return badge;
    }

    public void RefAssignmentBoomRedPoint() => Badge(CheckBoomBadge).Ask();

    [Badge]
    void CheckBoomBadge()
    {
        var boom = Data.AssignmentBoom;
        var set = AssignmentBoomTaskIsOpenning() ? TableMgr.Tables.TbAssignmentBoom.GetOrDefault(boom.StartCfgId) : null;
        Show(RedDotMgr.AssignmentBoom, set is not null && set.TaskStageId.Where((stage, i) => stage <= PassedMainStage && !boom.Receives.Contains(i)).Any());
    }
}

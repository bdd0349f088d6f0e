/*
 * Supplies the task windows with their lists and claims the rewards, with one pair of methods for
 * home and one for the mine. Both lists go through InOrder, which drops tasks whose system is not
 * open and sorts the rest into claimable, unfinished and claimed; within a group the order of the
 * table stays. A claim is looked up among the received ids first and goes to the server only when
 * it is not there.
 */
namespace Halvost.Game;

// The tasks of a day, at home and in the mine.
public sealed partial class DataMgr
{
    public List<CfgAssignmentDay> GetAssignmentDailyList() => InOrder(TableMgr.Tables.TbAssignmentDay.DataList, Data.AssignmentDaily, Data.AssignmentDailyReceives);
    public List<CfgAssignmentDayMine> GetAssignmentMineDailyList() => InOrder(TableMgr.Tables.TbAssignmentDayMine.DataList, Data.AssignmentMineDaily, Data.AssignmentMineDailyReceives);

    /// <summary>Those that are open: first what can be claimed, last what has been.</summary>
    static List<T> InOrder<T>(List<T> tasks, MapField<int, int> progress, RepeatedField<int> claimed) where T : IDayTask =>
        [.. tasks.Where(task => task.Condition == SystemUnLockType.None || IsOpen(task.Condition))
            .OrderBy(task => claimed.Contains(task.Id)).ThenByDescending(task => (progress.TryGetValue(task.Id, out var count) ? count : 0) >= task.NumRequire)];

    /// <summary>Nothing is asked for twice.</summary>
    public async Task<(bool Ok, RepeatedField<DeltaProps>? Drops)> ReceiveAssignmentDaily(int id)
    {
        // An id already received gives Ok false and null Drops without a request, so callers test
        // Ok before they touch Drops.
        if (Data.AssignmentDailyReceives.Contains(id)) return default;
        var (error, reply) = await AssignmentDailyService.Inst.RequestReceiveAssignmentDaily(id);
        return (error == ErrorCode.None, reply?.DropDatas);
    }

    public async Task<(bool Ok, RepeatedField<DeltaProps>? Drops)> ReceiveAssignmentMineDaily(int id)
    {
        if (Data.AssignmentMineDailyReceives.Contains(id)) return default;
        var (error, reply) = await MineService.Inst.RequestTileMapReceiveDaily(id);
        return (error == ErrorCode.None, reply?.DropDatas);
    }
}

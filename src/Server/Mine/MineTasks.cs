namespace Halvost.Server;

/// <summary>The mine's tasks of the day.</summary>
sealed class MineTasks : TaskTable
{
    protected override IEnumerable<CountedTask> Tasks(Player player) =>
        MineFeature.IsOpen(player) ? TableMgr.Tables.TbAssignmentDayMine.DataList.Select(task => new CountedTask(task.Id, task.TaskActionType, task.NumRequire)) : [];

    protected override int Progress(Player player, int key) => player.Data.TileMapData.DailyProgressMap.GetValueOrDefault(key);
    protected override void SetProgress(Player player, int key, int count) => player.Data.TileMapData.DailyProgressMap[key] = count;
    protected override IMessage Tell(Player player, IReadOnlyDictionary<int, int> changed) => new S2CMsgMineAssignmentUpdate { AssignmentStatus = { changed.ToDictionary() } };
}

sealed class TileMapReceiveDaily : Handler<C2STileMapReceiveDaily, S2CTileMapReceiveDaily>
{
    protected override S2CTileMapReceiveDaily Answer(Call call, C2STileMapReceiveDaily request)
    {
        var (player, data) = (call.Player, call.Player.Data.TileMapData);
        Call.Require(MineFeature.IsOpen(player), reason: "the mine is closed");
        var bonus = player.Stat(StatsType.OreCubeBonus);
        var got = new Receipt();
        foreach (var task in DayTasks.Claim(player, request.Id, TableMgr.Tables.TbAssignmentDayMine.GetOrDefault, data.DailyReceiveIds, data.DailyProgressMap, ShopLimits.HasVipCard(player.Data.ShopData)))
        {
            var isOre = task.Reward.CfgProps.Type == PropsType.OreCube;
            got.Add(player.Bag.Add(task.Reward.DropsId, isOre ? MineBonus.Ore((int)task.Reward.Num, bonus) : task.Reward.Num));
            player.Did(TaskActionType.MineTaskStart);
        }
        return new() { ReceiveIds = { data.DailyReceiveIds }, DropDatas = { got.Gains } };
    }

    /// <summary>Another day may have begun since.</summary>
    protected override S2CTileMapReceiveDaily Repeated(Player player, S2CTileMapReceiveDaily reply)
    {
        reply.ReceiveIds.Clear();
        reply.ReceiveIds.Add(player.Data.TileMapData.DailyReceiveIds);
        return reply;
    }
}

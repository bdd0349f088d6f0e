namespace Halvost.Server;

/// <summary>What both ways to dig have in common.</summary>
static class MineDigging
{
    /// <summary>The tool of that item. Refuses whatever is none, and everybody for whom the mine is closed.</summary>
    public static PropsType Tool(Player player, int item)
    {
        Call.Require(MineFeature.IsOpen(player), reason: "the mine is closed");
        var type = TableMgr.Tables.TbProps.GetOrDefault(item)?.Type;
        Call.Require(type is { } tool && MineBoard.IsTool(tool), ErrorCode.MineIndexFail, $"{item} is no tool");
        return type!.Value;
    }

    /// <param name="dig">Is given the rows from below, and changes the board.</param>
    /// <param name="shown">Takes those rows as they are.</param>
    /// <returns>What it cost and brought, with the pickaxes that have come back.</returns>
    public static Receipt Do(Player player, int item, int cost, Func<Func<int, IEnumerable<LineTileData>>, MineDig> dig, RepeatedField<LineTileData> shown)
    {
        var receipt = MineFeature.Restore(player);
        receipt.Add(player.Bag.Pay(item, cost));
        var done = dig(count => new MineGround(player).Take(count));
        shown.Add(done.Rows);
        player.Did(TaskActionType.MineTile, done.Falls.Count);
        player.Did(TaskActionType.MineDepthStart, done.Rows.Count);
        player.Did(TableMgr.Tables.TbProps.Get(item).Type switch
        {
            PropsType.Drill => TaskActionType.UseDrillStart,
            PropsType.Bomb => TaskActionType.UseBombStart,
            _ => TaskActionType.UsePickaxeStart,
        }, cost);
        player.Did(TaskActionType.GetCrystalStart, done.Falls.Count(fall => fall.Was.getRewardType() == (int)MineType.Crystal));
        var bonus = player.Stat(StatsType.OreCubeBonus);
        foreach (var (_, tile) in done.Falls)
            if (tile.HasReward()) receipt.Add(player.Bag.Add(tile.getRewardPropId(), MineBonus.Paid(tile, bonus)));
        return receipt;
    }
}

sealed class TileMapPropCost : Handler<C2STileMapPropCost, S2CTileMapPropCost>
{
    protected override S2CTileMapPropCost Answer(Call call, C2STileMapPropCost request)
    {
        var (player, board) = (call.Player, call.Player.Data.TileMapData);
        var tool = MineDigging.Tool(player, request.Id);
        Call.Require(MineBoard.Allows(board, tool, request.X, request.Y), ErrorCode.MineIndexFail, $"no {tool} at {request.X}, {request.Y}");
        var reply = new S2CTileMapPropCost();
        var receipt = MineDigging.Do(player, request.Id, 1, rows => MineBoard.Dig(board, tool, request.X, request.Y, rows), reply.LineTiles);
        (reply.MoveRow, reply.Row) = (reply.LineTiles.Count, board.Row);
        reply.DropDatas.Add(receipt.Gains);
        reply.CostDatas.Add(receipt.Costs);
        return reply;
    }

    /// <summary>Whoever has logged in since has the dug board. Depth 0 says so.</summary>
    protected override S2CTileMapPropCost Repeated(Player player, S2CTileMapPropCost reply)
    {
        (reply.MoveRow, reply.Row) = (0, 0);
        reply.LineTiles.Clear();
        return reply;
    }
}

/// <summary>A step of the machine. It belongs to the owners of the card.</summary>
sealed class TileMapAutoWork : Handler<C2STileMapAutoWork, S2CTileMapAutoWork>
{
    protected override S2CTileMapAutoWork Answer(Call call, C2STileMapAutoWork request)
    {
        var (player, board) = (call.Player, call.Player.Data.TileMapData);
        var tool = MineDigging.Tool(player, request.Id);
        Call.Require(ShopLimits.HasVipCard(player.Data.ShopData), reason: "the machine needs the card");
        var reply = new S2CTileMapAutoWork();
        var receipt = MineDigging.Do(player, request.Id, MineBonus.StepCost(tool), rows => MineBoard.ClearRow(board, rows), reply.LineTiles);
        (reply.MoveRow, reply.Row) = (reply.LineTiles.Count, board.Row);
        reply.DropDatas.Add(receipt.Gains);
        reply.CostDatas.Add(receipt.Costs);
        return reply;
    }

    protected override S2CTileMapAutoWork Repeated(Player player, S2CTileMapAutoWork reply)
    {
        (reply.MoveRow, reply.Row) = (0, 0);
        reply.LineTiles.Clear();
        return reply;
    }
}

sealed class TileMapRestorePickaxe : Handler<C2STileMapRestorePickaxe, S2CTileMapRestorePickaxe>
{
    protected override S2CTileMapRestorePickaxe Answer(Call call, C2STileMapRestorePickaxe request)
    {
        var player = call.Player;
        Call.Require(MineFeature.IsOpen(player), reason: "the mine is closed");
        var got = MineFeature.Restore(player);
        return new() { RecoveryTime = player.Data.TileMapData.RecoveryTime, DropDatas = { got.Gains } };
    }

    /// <summary>The period may be another one by now.</summary>
    protected override S2CTileMapRestorePickaxe Repeated(Player player, S2CTileMapRestorePickaxe reply)
    {
        reply.RecoveryTime = player.Data.TileMapData.RecoveryTime;
        return reply;
    }
}

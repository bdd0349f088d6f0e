namespace Halvost.Server;

sealed class RefreshVisit : FarmHandler<C2SRefreshVisit, S2CRefreshVisit>
{
    protected override S2CRefreshVisit Answer(Call call, C2SRefreshVisit request, FarmData farm)
    {
        var (player, common) = (call.Player, TableMgr.Tables.TbCommon.Data);
        if (farm.FreeRefreshCnt < common.FreeVisitLimit) farm.FreeRefreshCnt++;
        else
        {
            Call.Require(request.CostProp >= common.VistiCost.Num, ErrorCode.PropsNotEnough, "a new list costs more");
            // The answer has no place for costs.
            call.PushAfter(new S2CMsgPropsDatUpdate { CostDatas = { player.Bag.Pay(common.VistiCost).Costs } });
        }
        var found = Neighbors.Find(player, GetNeighborData.Listed);
        farm.NeighborsId.Clear();
        farm.NeighborsId.Add(found);
        return new() { NeighBorData = { Neighbors.See(call.World, found) }, FreeRefreshCnt = farm.FreeRefreshCnt };
    }
}

sealed class GetNeighborData : FarmHandler<C2SGetNeighborData, S2CGetNeighborData>
{
    public const int Listed = 5;

    protected override S2CGetNeighborData Answer(Call call, C2SGetNeighborData request, FarmData farm)
    {
        var asked = request.NeighborPlayerId.Distinct().Take(Math.Max(Listed, TableMgr.Tables.TbCommon.Data.FollowLimit));
        if (request.IsNeighbor)
        {
            asked = farm.NeighborsId.Count > 0 ? Neighbors.Renew(call.Player) : Neighbors.Find(call.Player, Listed);
            farm.NeighborsId.Clear();
            farm.NeighborsId.Add(asked);
        }
        var reply = new S2CGetNeighborData { NeighBorData = { Neighbors.See(call.World, asked) } };
        // Who looks at one farm goes there.
        Call.Require(reply.NeighBorData.Count > 0 || request.IsNeighbor, reason: "nobody has that number");
        return reply;
    }
}

sealed class Follow : FarmHandler<C2SFollow, S2CFollow>
{
    protected override S2CFollow Answer(Call call, C2SFollow request, FarmData farm)
    {
        var follows = farm.FollowsId;
        follows.Remove(request.PlayerId);
        if (request.IsFollow)
        {
            Call.Require(request.PlayerId != call.Player.Uid && Neighbors.BaseData(call.World, request.PlayerId) is not null, reason: "nobody to follow");
            Call.Require(follows.Count < TableMgr.Tables.TbCommon.Data.FollowLimit, reason: "he follows enough people");
            follows.Add(request.PlayerId);
        }
        return new() { NeighBorData = { Neighbors.See(call.World, follows) } };
    }
}

sealed class Watering : FarmHandler<C2SWatering, S2CWatering>
{
    protected override S2CWatering Answer(Call call, C2SWatering request, FarmData farm)
    {
        var (player, common) = (call.Player, TableMgr.Tables.TbCommon.Data);
        var isFree = farm.FreeWaterCnt < common.FreeWaterLimit;
        Call.Require(isFree || request.CostGem >= common.WaterCost.Num, ErrorCode.PropsNotEnough, "water costs more");
        var land = Neighbors.Plot(call, request.PlayerId, request.LandId);
        Call.Require(land is not null, reason: "there is no such plot");
        var reply = new S2CWatering { IsSuccess = land is { LandState: LandState.Grow } && land.WaterEndTime <= call.Now };
        if (reply.IsSuccess)
        {
            if (isFree) farm.FreeWaterCnt++;
            else reply.CostDatas.Add(player.Bag.Pay(common.WaterCost).Costs);
            FarmLife.Water(land!, Neighbors.Card(call.World, player.Uid), call.Now);
            Neighbors.Keep(call, request.PlayerId, land!);
            OwnFarm.Befriend(player, request.PlayerId);
        }
        (reply.NeighborData, reply.FreeCnt) = (Neighbors.See(call.World, request.PlayerId), farm.FreeWaterCnt);
        return reply;
    }
}

// ---- thieves ----

sealed class Occupy : FarmHandler<C2SOccupy, S2COccupy>
{
    protected override S2COccupy Answer(Call call, C2SOccupy request, FarmData farm)
    {
        var (player, thief) = (call.Player, OwnFarm.Thief(call.Player, request.ThiefId));
        if (thief.TargetId != 0) throw Stale(call, "that thief is out");
        var land = Neighbors.Plot(call, request.PlayerId, request.LandId);
        Call.Require(land is not null, reason: "there is no such plot");
        var reply = new S2COccupy { ThiefData = thief, IsSuccess = Neighbors.CanRob(player, land!) };
        if (reply.IsSuccess)
        {
            FarmLife.Occupy(land!, Neighbors.Card(call.World, player.Uid), call.Now, Plots.StealTime(OwnFarm.Club(player)));
            Neighbors.Keep(call, request.PlayerId, land!);
            (thief.TargetId, thief.LandId, thief.StealEndTime, thief.PlantId, thief.SeedId, thief.IsDouble) =
                (request.PlayerId, land!.LandId, land.StealEndTime, land.PlantId, land.SeedId, land.IsDouble);
        }
        reply.NeighborData = Neighbors.See(call.World, request.PlayerId);
        return reply;
    }
}

/// <summary>The loot of a thief whose time is over; the game asks in that very second.</summary>
sealed class Steal : FarmHandler<C2SSteal, S2CSteal>
{
    protected override S2CSteal Answer(Call call, C2SSteal request, FarmData farm)
    {
        var (player, thief) = (call.Player, OwnFarm.Thief(call.Player, request.ThiefId));
        if (thief.TargetId == 0 || thief.StealEndTime > call.Now) throw Stale(call, "that thief has no loot");
        var reply = new S2CSteal { ThiefData = thief };
        foreach (var loot in Plots.Loot(thief.PlantId, OwnFarm.Club(player).Effect3))
        {
            if (Bag.Parse(loot.Num) is not { Sign: > 0 } number) continue;
            reply.DropDatas.Add(player.Bag.Add(loot.Id, number).Gains);
            FarmSeason.Count(player, loot.Id, number, isStolen: true);
        }
        if (player.Bag.Count(PropsType.FarmVipSpeedThief).Sign > 0 && call.World.Random.Next(10000) < TableMgr.Tables.TbCommon.Data.FarmVipSeedThiefRate)
            reply.VipDropDatas.Add(player.Bag.Add(PropsType.Seed, 1, thief.SeedId).Gains);
        OwnFarm.Rest(thief);
        return reply;
    }
}

sealed class CallBackThief : FarmHandler<C2SCallBackThief, S2CCallBackThief>
{
    protected override S2CCallBackThief Answer(Call call, C2SCallBackThief request, FarmData farm)
    {
        var thief = OwnFarm.Thief(call.Player, request.ThiefId);
        if (thief.TargetId == 0 || thief.TargetId != request.TargetPlayer || thief.StealEndTime <= call.Now) throw Stale(call, "that thief is not at work there");
        if (Neighbors.Plot(call, thief.TargetId, thief.LandId) is { } land && land.OccupyPlayerId == call.Player.Uid)
        {
            Plots.Free(land);
            Plots.Log(land, Neighbors.Card(call.World, call.Player.Uid), LandOperate.CallBackThief, call.Now);
            Neighbors.Keep(call, request.TargetPlayer, land);
        }
        OwnFarm.Rest(thief);
        return new() { ThiefData = thief, NeighborData = Neighbors.See(call.World, request.TargetPlayer) };
    }
}

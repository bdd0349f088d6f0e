namespace Halvost.Server;

sealed class Plant : FarmHandler<C2SPlant, S2CPlant>
{
    protected override S2CPlant Answer(Call call, C2SPlant request, FarmData farm)
    {
        var (player, random) = (call.Player, call.World.Random);
        Own(call, request.LandId, LandState.Empty);
        var seed = TableMgr.Tables.TbSeed.GetOrDefault(request.SeedId);
        Call.Require(seed is not null, reason: $"there is no seed {request.SeedId}");
        var paid = player.Bag.Pay(PropsType.Seed, 1, seed!.Id);
        var (house, club) = (OwnFarm.House(player), OwnFarm.Club(player));
        var land = Sowing.Sow(request.LandId, seed, random.Next(10000), random.Next(10000) < Plots.DoubleChance(house, club), house, club, Neighbors.Card(call.World, player.Uid), call.Now);
        Put(farm, land);
        return new() { LandData = land, CostDatas = { paid.Costs } };
    }
}

sealed class RemovePlant : FarmHandler<C2SRemovePlant, S2CRemovePlant>
{
    protected override S2CRemovePlant Answer(Call call, C2SRemovePlant request, FarmData farm)
    {
        Own(call, request.LandId, LandState.Grow);
        var land = Empty(request.LandId);
        Put(farm, land);
        return new() { LandData = land };
    }
}

sealed class Fertilize : FarmHandler<C2SFertilize, S2CFertilize>
{
    protected override S2CFertilize Answer(Call call, C2SFertilize request, FarmData farm)
    {
        var (player, cut) = (call.Player, TableMgr.Tables.TbCommon.Data.FertilizerTimeCoolDown);
        var land = Own(call, request.LandId, LandState.Grow);
        Call.Require(request.CostFertilizCount > 0, reason: "no fertiliser");
        // No more than the plant still needs.
        var count = Math.Clamp((int)Math.Ceiling((land.GrowEndTime - call.Now) / (double)cut), 1, request.CostFertilizCount);
        var paid = player.Bag.Pay(PropsType.Fertilizer, count);
        Plots.Log(land, Neighbors.Card(call.World, player.Uid), LandOperate.Fertilize, call.Now);
        land.GrowEndTime = (int)Math.Max(call.Now, land.GrowEndTime - (long)count * cut);
        if (land.GrowEndTime == call.Now) Plots.Check(land, call.Now + 1);
        return new() { LandData = land, CostDatas = { paid.Costs } };
    }
}

sealed class Harvest : FarmHandler<C2SHarvest, S2CHarvest>
{
    protected override int Early => 1;

    protected override S2CHarvest Answer(Call call, C2SHarvest request, FarmData farm)
    {
        var (player, bag) = (call.Player, call.Player.Bag);
        var land = Own(call, request.LandId, LandState.Mature);
        var reply = new S2CHarvest();
        var isGuarded = bag.Count(PropsType.FarmVipGuard).Sign > 0;
        foreach (var (id, number) in Plots.Harvest(land, OwnFarm.House(player)))
        {
            if (number.IsZero) continue;
            var more = isGuarded ? number * TableMgr.Tables.TbCommon.Data.FarmVipGuard / 10000 : 0;
            reply.DropDatas.Add(bag.Add(id, number).Gains);
            reply.VipDropDatas.Add(bag.Add(id, more).Gains);
            FarmSeason.Count(player, id, number + more, isStolen: false);
        }
        var exp = TableMgr.Tables.TbPlant.Get(land.PlantId).ExpDrops;
        reply.DropDatas.Add(bag.Add(exp.DropsId, exp.Num).Gains);

        var entry = Plots.Log(land, Neighbors.Card(call.World, player.Uid), LandOperate.Harvest, call.Now);
        entry.PlantId = land.PlantId;
        entry.DropDatas.Add(reply.DropDatas);
        HarvestLogs.Add(call, land);
        player.Did(TaskActionType.Harvest);
        Put(farm, reply.LandData = Empty(request.LandId));
        return reply;
    }
}

sealed class SeedMerge : FarmHandler<C2SSeedMerge, S2CSeedMerge>
{
    protected override S2CSeedMerge Answer(Call call, C2SSeedMerge request, FarmData farm)
    {
        var (bag, seeds, price) = (call.Player.Bag, TableMgr.Tables.TbSeed.DataList, TableMgr.Tables.TbCommon.Data.SeedMergeNum);
        var kind = seeds.FindIndex(seed => seed.Id == request.SeedId);
        Call.Require(kind >= 0 && kind < seeds.Count - 1, reason: $"nothing better than seed {request.SeedId}");
        Call.Require(request.SeedNum > 0 && request.SeedNum % price == 0, reason: $"{request.SeedNum} seeds don't merge");
        var paid = bag.Pay(PropsType.Seed, request.SeedNum, request.SeedId);
        var got = bag.Add(PropsType.Seed, request.SeedNum / price, seeds[kind + 1].Id);
        return new() { CostDatas = { paid.Costs }, DropDatas = { got.Gains } };
    }
}

sealed class UsePet : FarmHandler<C2SUsePet, S2CUsePet>
{
    protected override S2CUsePet Answer(Call call, C2SUsePet request, FarmData farm)
    {
        Call.Require(call.Player.Data.PetData.PetsLevel.GetValueOrDefault(request.PetId) > 0, reason: $"he has no pet {request.PetId}");
        return new() { PetId = farm.PetId = request.PetId };
    }
}

/// <summary>What was harvested lately, in a record of its own: it is long, and a player's memory is saved with each of his requests.</summary>
static class HarvestLogs
{
    const int mostBytes = 100_000;

    static string NameOf(Player player) => $"harvests {player.Uid}";

    public static S2CGetHarvestLog Of(Player player)
    {
        var log = player.World.Shared<S2CGetHarvestLog>(NameOf(player)).Clone();
        Forget(log, player.Now);
        return log;
    }

    public static void Add(Call call, LandData land)
    {
        var log = call.Shared<S2CGetHarvestLog>(NameOf(call.Player));
        log.HarvestLog.Insert(0, new() { OperateLog = { land.OperateLog } });
        Forget(log, call.Now);
    }

    static void Forget(S2CGetHarvestLog log, long now)
    {
        var all = log.HarvestLog;
        while (all.Count > 1 && (all[^1].OperateLog[^1].OperateTime < now - TableMgr.Tables.TbCommon.Data.RecordTimeLimit || log.CalculateSize() > mostBytes)) all.RemoveAt(all.Count - 1);
        if (all is [{ OperateLog: [.., var last] }] && last.OperateTime < now - TableMgr.Tables.TbCommon.Data.RecordTimeLimit) all.Clear();
    }
}

sealed class GetHarvestLog : FarmHandler<C2SGetHarvestLog, S2CGetHarvestLog>
{
    protected override S2CGetHarvestLog Answer(Call call, C2SGetHarvestLog request, FarmData farm) => HarvestLogs.Of(call.Player);
}

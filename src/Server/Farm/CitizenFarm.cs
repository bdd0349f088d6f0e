using Cfg.Flower;

namespace Halvost.Server;

/// <summary>
/// A citizen's farm at this moment. He sows, waits and harvests by the clock: what grows in a pot follows from him, the
/// pot and the hour. Only plants that a player has touched are kept, until they are gone.
/// </summary>
sealed class CitizenFarm
{
    /// <summary>Each pot's story is told in parts of this length, in seconds, so that none has to be told from the beginning.</summary>
    const int part = 12 * 3600;

    readonly World world;
    readonly Citizen citizen;
    readonly long now;

    CitizenFarm(World world, Citizen citizen)
    {
        (this.world, this.citizen, now) = (world, citizen, world.Clock.Now);
        Farm = new() { FarmExp = ExpAt(world, citizen, now) };
        var pots = TableMgr.Tables.TbCommon.Data;
        var open = pots.InitialFlowerPot + (int)(Fate.Of(citizen.Uid, 0)[Question.Pots] * Fate.Of(citizen.Uid, 0)[Question.Pots] * (pots.MaxFlowerPot - pots.InitialFlowerPot + 1));
        for (var id = 1; id <= pots.MaxFlowerPot; id++) Farm.LandData.Add(id > open ? new() { LandId = id } : Plot(id));
    }

    public FarmData Farm { get; }

    /// <summary>To be looked at; nothing that is done to it stays.</summary>
    public static FarmData Of(World world, Citizen citizen) => new CitizenFarm(world, citizen).Farm;

    /// <summary>The same, with what players do to it kept by <see cref="Keep"/>.</summary>
    public static void Keep(Call call, Citizen citizen, LandData land)
    {
        var kept = call.Shared<FarmData>(NameOf(citizen)).LandData;
        var all = new CitizenFarm(call.World, citizen);
        for (var i = kept.Count - 1; i >= 0; i--)
            if (kept[i].LandId == land.LandId || all.Farm.LandData[kept[i].LandId - 1] is var today && (today.OperateLog.Count == 0 || SownAt(today) != SownAt(kept[i]))) kept.RemoveAt(i);
        kept.Add(land.Clone());
    }

    public static bool IsOpen(Citizen citizen, long time) =>
        TableMgr.Tables.TbSystemUnLock.GetByType(SystemUnLockType.FlowerRoom) is { Invalid: false } rule && citizen.StageAt(time) >= Math.Min(rule.StageId, earliest);

    // Citizens of a young server are let in a little before the player, or his farm would have no neighbours.
    const int earliest = 25;

    public static bool HasGuard(Citizen citizen) => Fate.Of(citizen.Uid, 0)[Question.Guard] < 0.85;

    /// <summary>The strongest of the pets that he has with him; 0 for none.</summary>
    public static int Guard(Citizen citizen) => HasGuard(citizen) ? citizen.Data.PetData.UsingPetIds.Where(id => id > 0).OrderByDescending(id => TableMgr.Tables.TbPet.Get(id).Rarity).FirstOrDefault() : 0;

    static string NameOf(Citizen citizen) => $"farm {citizen.Uid}";

    static long SownAt(LandData land) => land.OperateLog[0].OperateTime;

    static int ExpAt(World world, Citizen citizen, long time)
    {
        const int leastADay = 40, mostADay = 160;
        var days = Math.Max(0, world.DayOf(citizen.ServerId, time) - 1);
        return (int)(days * (leastADay + Fate.Of(citizen.Uid, 0)[Question.Diligence] * (mostADay - leastADay)));
    }

    LandData Plot(int id)
    {
        if (!IsOpen(citizen, now)) return new() { LandId = id, LandState = LandState.Empty };
        var (plant, harvest) = Growing(id);
        if (world.Shared<FarmData>(NameOf(citizen)).LandData.FirstOrDefault(land => land.LandId == id) is { } touched)
        {
            // Nobody harvests while a thief is there.
            var today = Live(touched.Clone());
            if (today.LandState == LandState.Stealing || plant is not null && SownAt(today) == SownAt(plant)) return today;
        }
        return plant is not null && now < harvest ? Live(plant) : new() { LandId = id, LandState = LandState.Empty };
    }

    LandData Live(LandData land)
    {
        new FarmLife(world, citizen.ServerId, citizen.Uid, citizen, citizen.StageAt, HouseAt(now - now % part).Effect6, null).Live([land], now);
        return land;
    }

    CfgGreenHouseLevel HouseAt(long time) => TableMgr.Tables.TbGreenHouseLevel.GetByExp(ExpAt(world, citizen, time), out _);

    (LandData? Plant, long Harvest) Growing(int id)
    {
        const int shortest = 4 * 60, pause = 25 * 60, stay = 110 * 60;
        var offset = (long)(Fate.Of(citizen.Uid, id)[Question.Start] * part);
        var start = (now - offset) / part * part + offset;
        var house = HouseAt(start);
        for (var time = start; ;)
        {
            var fate = Fate.Of(citizen.Uid, id, time);
            var sown = time + shortest + (long)fate.Wait(Question.Pause, 0, pause);
            if (now <= sown) return default;
            fate = Fate.Of(citizen.Uid, id, sown);
            var seeds = TableMgr.Tables.TbSeed.DataList;
            var seed = seeds[fate[Question.Seed] switch { < 0.8 => 0, < 0.95 => 1, _ => 2 }];
            var plant = Sowing.Sow(id, seed, (int)(fate[Question.Plant] * 10000), fate[Question.Double] * 10000 < house.Effect5, house, null, new() { PlayerUid = citizen.Uid }, sown);
            var harvest = Math.Min(start + part, plant.GrowEndTime + shortest + (long)fate.Wait(Question.Stay, 0, stay));
            if (now < harvest) return (plant, harvest);
            time = harvest;
            if (time >= start + part) return default;
        }
    }
}

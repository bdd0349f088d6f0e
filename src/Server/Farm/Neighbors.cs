namespace Halvost.Server;

/// <summary>Farms as others see them, those of the population and of real players alike.</summary>
public static class Neighbors
{
    /// <summary>The farm at this moment; null for a uid that nobody has. It is a copy.</summary>
    public static NeighborData? See(World world, int uid)
    {
        FarmData farm;
        if (world.Population.Find(uid) is { } citizen) farm = CitizenFarm.Of(world, citizen);
        else if (world.Find(uid) is { } player) farm = OwnFarm.Seen(player);
        else return null;
        Introduce(world, farm.LandData);
        return new() { PlayerInfo = Card(world, uid), FarmModule = farm };
    }

    public static IEnumerable<NeighborData> See(World world, IEnumerable<int> uids) => uids.Select(uid => See(world, uid)).OfType<NeighborData>();

    public static PlayerBaseData? BaseData(World world, int uid) => world.Population.Find(uid)?.Card ?? world.Find(uid)?.Data.PlayerData.BaseData;

    public static PlayerInfo Card(World world, int uid) => BaseData(world, uid) is { } card
        ? new() { PlayerUid = uid, NickName = card.NickName, HeadId = card.HeadId, HeadBoxId = card.HeadBoxId, TitleId = card.TitleId }
        : new() { PlayerUid = uid };

    /// <summary>The clock's events name people by their numbers alone.</summary>
    public static void Introduce(World world, IEnumerable<LandData> lands)
    {
        foreach (var land in lands)
            foreach (var entry in land.OperateLog)
                if (entry.PlayerInfo is { HeadId: 0, NickName: "" } somebody) entry.PlayerInfo = Card(world, somebody.PlayerUid);
    }

    /// <summary>Places on the list that are kept for real players.</summary>
    const int friends = 2;

    /// <summary>
    /// Five farms for a walk: those of real players first, then one to rob, one to water, one with a thief to chase off if there is any,
    /// and others.
    /// </summary>
    public static List<int> Find(Player player, int count)
    {
        var (world, own, farm) = (player.World, OwnFarm.Stage(player), player.Data.FarmData);
        var known = farm.NeighborsId.Concat(farm.FollowsId).ToHashSet();
        var now = world.Clock.Now;
        var real = Friends(player).Take(friends).ToList();
        count -= real.Count;
        // The player's equals come first, in another order each time.
        var people = world.Population.Of(player.ServerId).Where(one => CitizenFarm.IsOpen(one, now) && !known.Contains(one.Uid))
            .OrderBy(one => Math.Abs(one.StageAt(now) - own) * (0.2 + world.Random.NextDouble())).ToList();
        List<Func<LandData, bool>> wishes = [land => CanRob(player, land), CanWater, land => land.LandState == LandState.Stealing && land.OccupyPlayerId != player.Uid];
        List<int> found = [], others = [];
        foreach (var one in people)
        {
            if (wishes.Count == 0 && found.Count + others.Count >= count || found.Count >= count) break;
            var lands = CitizenFarm.Of(world, one).LandData;
            if (wishes.RemoveAll(wish => lands.Any(wish)) > 0) found.Add(one.Uid);
            else others.Add(one.Uid);
        }
        int[] list = [.. found.Concat(others).Take(count)];
        world.Random.Shuffle(list);
        return [.. real, .. list];

        // There is still something to be done when the player has walked there.
        bool CanWater(LandData land) => land.LandState == LandState.Grow && land.WaterEndTime <= now && land.GrowEndTime > now + TableMgr.Tables.TbCommon.Data.WaterTimeCoolDown;
    }

    /// <summary>Other players who have a farm and are not followed already, in another order each time.</summary>
    static IEnumerable<int> Friends(Player player) => player.World.PlayersOf(player.ServerId)
        .Where(one => one != player && OwnFarm.IsOpen(one) && !player.Data.FarmData.FollowsId.Contains(one.Uid)).Select(one => one.Uid).OrderBy(_ => player.World.Random.Next());

    /// <summary>The list as he knows it. A player whose farm has opened since takes the place of somebody simulated.</summary>
    public static List<int> Renew(Player player)
    {
        List<int> known = [.. player.Data.FarmData.NeighborsId];
        var missing = friends - known.Count(uid => uid > Population.LastUid);
        known.InsertRange(0, Friends(player).Except(known).Take(missing).ToList());
        return [.. known.Take(GetNeighborData.Listed)];
    }

    public static bool CanRob(Player player, LandData land) =>
        land.LandState == LandState.Mature && !land.ThiefPlayerIds.Contains(player.Uid) && land.ThiefPlayerIds.Count < TableMgr.Tables.TbCommon.Data.StealLimitPerPlant && !Plots.IsLeftAlone(land);

    /// <summary>A plot of somebody else's farm, to be changed by this request. <see cref="Keep"/> makes it stay.</summary>
    public static LandData? Plot(Call call, int uid, int land)
    {
        Call.Require(uid != call.Player.Uid, ErrorCode.FarmStatusError, "that is his own farm");
        FarmData farm;
        if (call.World.Population.Find(uid) is { } citizen) farm = CitizenFarm.Of(call.World, citizen);
        else if (call.World.Find(uid) is { } other) farm = OwnFarm.Live(call, other);
        else return null;
        return land >= 1 && land <= farm.LandData.Count ? farm.LandData[land - 1] : null;
    }

    public static void Keep(Call call, int uid, LandData land)
    {
        if (call.World.Population.Find(uid) is { } citizen) CitizenFarm.Keep(call, citizen, land);
        else if (call.World.Find(uid) is { } other)
        {
            Introduce(call.World, [land]);
            call.PushAfter(new S2CRefreshFarm { FarmModule = other.Data.FarmData }, other);
        }
    }

    /// <summary>Sends a thief home from the farm on which he is, whoever he belongs to.</summary>
    public static void SendHome(Call call, int thief, int farm, int land)
    {
        if (call.World.Population.Find(thief) is not null || call.World.Find(thief) is not { } owner) return;
        if (call.BringUpToDate(owner).Data.FarmData.ThiefData.FirstOrDefault(one => one.TargetId == farm && one.LandId == land) is not { } his) return;
        OwnFarm.Rest(his);
        if (owner != call.Player) call.PushAfter(new S2CRefreshFarm { FarmModule = owner.Data.FarmData }, owner);
    }
}

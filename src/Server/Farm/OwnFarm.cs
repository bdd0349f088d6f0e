using Cfg.Flower;

namespace Halvost.Server;

/// <summary>A real player's farm.</summary>
public static class OwnFarm
{
    const int firstFriends = 40;

    public static bool IsOpen(Player player) => player.IsOpen(SystemUnLockType.FlowerRoom);

    public static int Stage(Player player) => player.Data.StageData.MaxPassedStageIds.GetValueOrDefault((int)StageType.Main);

    public static CfgGreenHouseLevel House(Player player) => TableMgr.Tables.TbGreenHouseLevel.GetByExp((int)player.Bag.Count(PropsType.GreenHouseExp), out _);

    public static CfgGreenHouseVIP Club(Player player) => TableMgr.Tables.TbGreenHouseVIP.GetByExp((int)player.Bag.Count(PropsType.GreenHouseVIPExp), out _);

    static FarmLife LifeOf(Player player, List<FarmFriend> friends) => new(player.World, player.ServerId, player.Uid, null, _ => Stage(player), House(player).Effect6, friends);

    /// <summary>Everything that was due has happened now.</summary>
    public static FarmData Live(Player player) => Live(player, out _, 0);

    /// <summary>The same within a request or an event: he is told what has happened.</summary>
    /// <param name="early">Seconds by which the player's clock may be ahead.</param>
    public static FarmData Live(Call call, Player player, int early = 0)
    {
        var farm = Live(call.BringUpToDate(player), out var hasChanged, early);
        if (hasChanged) call.PushAfter(new S2CRefreshFarm { FarmModule = farm }, player);
        return farm;
    }

    static FarmData Live(Player player, out bool hasChanged, int early)
    {
        var (farm, now) = (player.Data.FarmData, player.Now + early);
        hasChanged = LifeOf(player, player.Own.FarmFriends).Live(farm.LandData, now);
        if (hasChanged) Neighbors.Introduce(player.World, farm.LandData);
        foreach (var thief in farm.ThiefData)
            if (IsCaught(player, thief, now))
            {
                Rest(thief);
                hasChanged = true;
            }
        return farm;
    }

    /// <summary>Whether the clock has something to do there. Nothing is changed by asking.</summary>
    public static bool IsDue(Player player) =>
        LifeOf(player, player.Own.FarmFriends).IsDue(player.Data.FarmData.LandData, player.Now) || player.Data.FarmData.ThiefData.Any(thief => IsCaught(player, thief, player.Now));

    static bool IsCaught(Player player, ThiefData thief, long now) =>
        thief.TargetId > 0 && player.World.Population.Find(thief.TargetId) is not null && CaughtAt(player, thief) < now;

    /// <summary>When a guard of the population finds his thief; null when he gets away.</summary>
    public static long? CaughtAt(Player player, ThiefData thief) => FarmLife.CaughtAt(thief.TargetId, player.Uid, thief.LandId, thief.StealEndTime);

    /// <summary>As others see it; the player's own records stay as they are.</summary>
    public static FarmData Seen(Player player)
    {
        var farm = player.Data.FarmData.Clone();
        LifeOf(player, [.. player.Own.FarmFriends]).Live(farm.LandData, player.Now);
        farm.FarmExp = (int)player.Bag.Count(PropsType.GreenHouseExp);
        return farm;
    }

    /// <summary>At home, with empty hands.</summary>
    public static void Rest(ThiefData thief) => (thief.TargetId, thief.LandId, thief.StealEndTime, thief.PlantId, thief.SeedId, thief.IsDouble) = (0, 0, 0, 0, 0, false);

    /// <summary>He has done somebody a good turn.</summary>
    public static void Befriend(Player player, int uid)
    {
        if (player.World.Population.Find(uid) is null) return;
        var friends = player.Own.FarmFriends;
        friends.Add(new() { Uid = uid, Since = player.Now });
        if (friends.Count > firstFriends) friends.RemoveAt(0);
    }

    public static ThiefData Thief(Player player, int id)
    {
        var thieves = player.Data.FarmData.ThiefData;
        Call.Require(id >= 1 && id <= thieves.Count && thieves[id - 1].Owned, ErrorCode.FarmStatusError, $"he has no thief {id}");
        return thieves[id - 1];
    }
}

using System.Reflection;

namespace Halvost.Tests.Shop;

/// <summary>What the game shows is what the world keeps.</summary>
static class BothSides
{
    /// <summary>The world's records that a service keeps for the game. What the game counts or writes by itself reaches the world later.</summary>
    static readonly (PropertyInfo Service, PropertyInfo Here, PropertyInfo There)[] records = [..
        from service in ServicesMgr.Kinds
        where service != typeof(UserService) && service != typeof(GuildService) && service != typeof(FundServices)
        from here in service.GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
        let there = Array.FindAll(typeof(S2CServerLogin).GetProperties(), property => property.PropertyType == here.PropertyType)
        where here.PropertyType.IsAssignableTo(typeof(Google.Protobuf.IMessage)) && there.Length == 1
        select (Instance(service), here, there[0])];

    public static PropertyInfo Instance(Type service) => service.GetProperty(nameof(ShopService.Inst), BindingFlags.Static | BindingFlags.Public | BindingFlags.FlattenHierarchy)!;

    /// <summary>What they don't agree on: a record or an item; null when there is nothing.</summary>
    public static string? Differ(Player player)
    {
        foreach (var (service, here, there) in records)
            if (here.GetValue(service.GetValue(null)) is { } shown && there.GetValue(player.Data) is var kept && !shown.Equals(kept)) return $"{here.DeclaringType!.Name}.{here.Name}\n{shown}\n{kept}";
        // The market is played by the game alone.
        foreach (var row in TableMgr.Tables.TbProps.DataList.Where(row => row.Type is not (PropsType.MarketCoin or PropsType.MarketPoint)))
            if (player.Bag.Count(row.Id) != DataMgr.Inst.GetPropsNum(row.Id)) return $"of {row.Type} {row.Index} the world has {player.Bag.Count(row.Id)}, the game {DataMgr.Inst.GetPropsNum(row.Id)}";
        return null;
    }

    public static void Agree(Player player)
    {
        foreach (var difference in (string?[])[Differ(player), DifferInPower(player)]) Assert.True(difference is null, difference);
    }

    /// <summary>What makes the player stronger on one side alone; null when both count the same.</summary>
    public static string? DifferInPower(Player player)
    {
        var (there, here) = (player.Stats(), DataMgr.Inst);
        if (there.FightPower() == here.GetFightPower()) return null;
        var sources = Enum.GetValues<StatsSystem>().Where(source => All(there[source]) != All(here.GetStatsSystemEffects(source)));
        return $"the world counts with a power of {there.FightPower()}, the game with {here.GetFightPower()}. They differ in {string.Join(", ", sources)}: PlayerStats.Of fills it for the world, a method of DataMgr marked [Stats] for the game, whenever RefreshStats asks for it";

        static string All(StatsEffects effects) => string.Join(' ', effects.Flat.Concat(effects.Ratio).Where(stat => !stat.Value.IsZero).Select(stat => $"{stat}").Order(StringComparer.Ordinal));
    }
}

namespace Halvost.Rules;

/// <summary>The leader's stats as the sum of their sources.</summary>
public sealed class StatsModel
{
    const int One = 10000;

    readonly StatsEffects[] sources = [.. Enum.GetValues<StatsSystem>().Select(_ => new StatsEffects())];

    /// <summary>One source, to be read, or emptied and refilled.</summary>
    public StatsEffects this[StatsSystem source] => sources[(int)source];

    public static BigInteger BaseValue(StatsType type) => type == StatsType.None ? 0 : TableMgr.Tables.TbStats.GetOrDefault(type)?.Default ?? 0;

    /// <param name="except">Sources to leave out.</param>
    public BigInteger FinalValue(StatsType type, params ReadOnlySpan<StatsSystem> except)
    {
        var flat = BaseValue(type);
        BigInteger ratio = One;
        for (var i = 0; i < sources.Length; i++)
        {
            if (except.Contains((StatsSystem)i)) continue;
            if (sources[i].Flat.TryGetValue(type, out var value)) flat += value;
            if (sources[i].Ratio.TryGetValue(type, out value)) ratio += value;
        }
        return flat * ratio / One;
    }

    /// <param name="except">Sources to leave out.</param>
    public BigInteger FightPower(params ReadOnlySpan<StatsSystem> except) => FightPower(FinalValue(StatsType.ATK, except), FinalValue(StatsType.HP, except), FinalValue(StatsType.ASPD, except),
        FinalValue(StatsType.CHC, except), FinalValue(StatsType.CHD, except), FinalValue(StatsType.DS, except), FinalValue(StatsType.TS, except));

    /// <summary>All but attack and hit points are in ten-thousandths.</summary>
    public static BigInteger FightPower(BigInteger atk, BigInteger hp, BigInteger aspd, BigInteger chc, BigInteger chd, BigInteger ds, BigInteger ts)
    {
        var power = atk * 20 * aspd * (One * One + chc * chd) * (One + ds + ts);
        return power / One / (One * One) / One + hp * 20;
    }
}

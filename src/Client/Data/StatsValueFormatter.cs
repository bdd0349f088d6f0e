namespace Halvost.Game;

/// <summary>Writes a stat's value as its kind asks for.</summary>
public static class StatsValueFormatter
{
    /// <summary>What adds to a stat: its value, or a share of it.</summary>
    public static string Format(StatsAdd add) => add.IsRatio ? BigIntegerFormatter.AAFormatPercent(add.Value) + "%" : Format(add.Type, add.Value);

    public static string Format(StatsType statsType, BigInteger value)
    {
        if (TableMgr.Tables.TbStats.GetOrDefault(statsType) is { IsRatio: true })
            return BigIntegerFormatter.AAFormatPercent(value) + "%";
        return statsType switch
        {
            StatsType.ASPD or StatsType.ASPDPet => ((int)value / 10000f).ToString("0.00", CultureInfo.InvariantCulture),
            StatsType.BattleTimeLimit => ((int)value / 10000f).ToString("0", CultureInfo.InvariantCulture),
            _ => BigIntegerFormatter.AAFormat(value),
        };
    }
}

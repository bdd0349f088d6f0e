namespace Halvost.Rules;

/// <summary>How far a leader rises, and what it costs.</summary>
public static class LeaderGrowth
{
    static Cfg.Global.CfgCommon Common => TableMgr.Tables.TbCommon.Data;

    /// <summary>The level at which he stops until his next star.</summary>
    public static int Cap(int star) => Common.LeaderMaxLevel * (star + 1);

    public static int LastCap => Cap(Common.LeaderMaxBreak);

    /// <summary>Crystals for the next level.</summary>
    /// <param name="bonus">The player's <see cref="StatsType.ExpBonus"/>, in ten-thousandths: the more, the cheaper.</param>
    public static BigInteger Price(int level, BigInteger bonus) => (BigInteger)Common.LeaderUpgrade.GetValue(level) * 10_000 / bonus;

    /// <summary>Star Tears for that star.</summary>
    public static long StarPrice(int star) => Common.LeaderBreak.GetValue(star);
}

namespace Halvost.Rules;

/// <summary>What the crystals won in a season of the pass have led to. After the last level chests follow, each for so many crystals.</summary>
public static class PassLevels
{
    static List<CfgPassCard> Rows => TableMgr.Tables.TbPassCard.DataList;

    public static int Top => TableMgr.Tables.TbCommon.Data.PassCardMaxLv;

    /// <summary>The row of the chest; null when the levels simply end.</summary>
    public static CfgPassCard? Chest => Rows is [.., var last] && last.Level > Top ? last : null;

    public static int Level(BigInteger crystals) => Math.Min(Top, TableMgr.Tables.TbPassCard.GetLevel(Small(crystals)));

    /// <summary>Won since the last level or chest, and what the next one asks for. (0, 0) at the very end.</summary>
    public static (int Won, int Needed) Step(BigInteger crystals)
    {
        var (level, rest) = (Level(crystals), AfterLevel(crystals));
        if (level < Top) return (rest, Rows[level].Exp);
        return Chest is { } chest ? (rest % chest.Exp, chest.Exp) : (0, 0);
    }

    /// <summary>Chests won so far, up to as many as a season has.</summary>
    public static int Chests(BigInteger crystals) =>
        Chest is { } chest && Level(crystals) >= Top ? Math.Min(TableMgr.Tables.TbCommon.Data.PassCardMaxLvChestNum, AfterLevel(crystals) / chest.Exp) : 0;

    static int AfterLevel(BigInteger crystals) => Small(crystals) - Rows.Where(row => row.Level <= Level(crystals)).Sum(row => row.Exp);

    static int Small(BigInteger crystals) => (int)BigInteger.Min(crystals, int.MaxValue / 2);
}

namespace Halvost.Rules;

/// <summary>How the leader's stats change the mine. Bonuses are in ten-thousandths; one that makes no sense counts as none.</summary>
public static class MineBonus
{
    const int None = 10000;

    /// <summary>Ore that is paid out for so much found, without its fraction.</summary>
    public static int Ore(int found, BigInteger bonus) => (int)(found * Real(bonus) / None);

    /// <summary>What the finder gets of a tile's reward.</summary>
    public static int Paid(TileData tile, BigInteger bonus) => MineBoard.IsOre(tile.getRewardType()) ? Ore(tile.getRewardPropNum(), bonus) : tile.getRewardPropNum();

    /// <summary>Tools that the machine spends on a row.</summary>
    public static int StepCost(PropsType tool)
    {
        var common = TableMgr.Tables.TbCommon.Data;
        return tool switch
        {
            PropsType.Pickaxe => common.MineAutoCostPickaxe,
            PropsType.Drill => common.MineAutoCostDrill,
            _ => common.MineAutoCostBomb,
        };
    }

    /// <summary>Seconds until a pickaxe has recovered.</summary>
    public static int PickaxeTime(int seconds, BigInteger bonus) => (int)(seconds * (BigInteger)None / Real(bonus));

    static BigInteger Real(BigInteger bonus) => bonus.Sign > 0 ? bonus : None;
}

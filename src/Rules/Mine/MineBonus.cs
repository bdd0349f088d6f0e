using System.Numerics;

namespace Halvost.Rules;

/// <summary>How the leader's stats change the mine. Bonuses are in ten-thousandths; one that makes no sense counts as none.</summary>
public static class MineBonus
{
    const int None = 10000;

    /// <summary>Ore that is paid out for so much found, without its fraction.</summary>
    public static int Ore(int found, BigInteger bonus) => (int)(found * Real(bonus) / None);

    /// <summary>Seconds until a pickaxe has recovered.</summary>
    public static int PickaxeTime(int seconds, BigInteger bonus) => (int)(seconds * (BigInteger)None / Real(bonus));

    static BigInteger Real(BigInteger bonus) => bonus.Sign > 0 ? bonus : None;
}

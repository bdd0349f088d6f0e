namespace Halvost.Rules;

/// <summary>How a duel ends that nobody fights out.</summary>
public static class ArenaOdds
{
    /// <summary>How much the stronger one's lead tells. As in duels that are fought; <c>./bench arena</c> compares them.</summary>
    const double weight = 8.5;

    /// <summary>Chance that the first of two wins, by their fighting powers.</summary>
    public static double OfWin(BigInteger own, BigInteger other)
    {
        if (own.Sign <= 0) return 0;
        if (other.Sign <= 0) return 1;
        return 1 / (1 + Math.Exp(-weight * (BigInteger.Log(own) - BigInteger.Log(other))));
    }
}

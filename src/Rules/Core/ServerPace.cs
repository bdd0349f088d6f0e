namespace Halvost.Rules;

/// <summary>How fast a server gets on.</summary>
public static class ServerPace
{
    /// <summary>
    /// The share of all main stages that the best have passed after so many days: a third of the way in the first two, then less and less.
    /// </summary>
    public static double Best(double days) => 1 - Math.Exp(-0.31 * Math.Min(days, 1) - 0.13 * Math.Max(0, days - 1));

    /// <summary>The middle one of a server stands where somebody does who pays nothing and comes every day.</summary>
    const double middle = 0.4;

    /// <summary>Days that he needs to pass that share of all main stages; infinite for what he never reaches.</summary>
    public static double DaysTo(double share)
    {
        if (middle * Best(double.MaxValue) <= share) return double.PositiveInfinity;
        double low = 0, high = 1;
        while (middle * Best(high) < share) high *= 2;
        for (var i = 0; i < 20; i++)
        {
            var half = (low + high) / 2;
            if (middle * Best(half) < share) low = half;
            else high = half;
        }
        return high;
    }
}

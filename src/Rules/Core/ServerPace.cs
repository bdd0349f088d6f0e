namespace Halvost.Rules;

/// <summary>How fast a server gets on.</summary>
public static class ServerPace
{
    /// <summary>The middle one of a server stands where somebody does who pays nothing and comes every day, the best half as far again.</summary>
    const double lead = 1.5;

    /// <summary>The share of all main stages that the best have passed after so many days.</summary>
    public static double Best(double days) => lead * Middle(days);

    /// <summary>Half of the first month's way on the first two days, then less and less, and from the third month on half a stage a day.</summary>
    static double Middle(double days) => 0.15 * Math.Min(days, 1) + 0.585 * (1 - Math.Exp(-0.03 * Math.Max(0, days - 1))) + 0.0018 * Math.Max(0, days - 80);

    /// <summary>Days that the middle one needs to pass that share of all main stages; infinite for all of them, where he may have been for long.</summary>
    public static double DaysTo(double share)
    {
        if (share >= 1) return double.PositiveInfinity;
        double low = 0, high = 1;
        while (Middle(high) < share) high *= 2;
        for (var i = 0; i < 20; i++)
        {
            var half = (low + high) / 2;
            if (Middle(half) < share) low = half;
            else high = half;
        }
        return high;
    }
}

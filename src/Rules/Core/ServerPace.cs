namespace Halvost.Rules;

/// <summary>How fast a server gets on.</summary>
public static class ServerPace
{
    /// <summary>
    /// The share of all main stages that the best have passed after so many days: a third of the way on the first, then less and less.
    /// </summary>
    public static double Best(double days) => 1 - Math.Exp(-0.42 * Math.Min(days, 1) - 0.13 * Math.Max(0, days - 1));
}

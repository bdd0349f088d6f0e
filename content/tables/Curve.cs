namespace Halvost.Content.Tables;

/// <summary>Numbers that grow by the same factor from step to step.</summary>
static class Curve
{
    /// <summary>Three digits that count, zeros after them: players compare such numbers at a glance.</summary>
    /// <param name="steps">0 gives <paramref name="first"/>.</param>
    public static BigInteger Grow(double first, double growth, int steps)
    {
        var value = first * Math.Pow(growth, steps);
        var unit = Math.Pow(10, Math.Max(0, Math.Floor(Math.Log10(Math.Max(value, 1))) - 2));
        return new BigInteger(Math.Round(value / unit)) * new BigInteger(unit);
    }

    /// <summary>As <see cref="Grow"/>, for fields that hold an int.</summary>
    public static int Whole(double first, double growth, int steps) => (int)BigInteger.Min(Grow(first, growth, steps), int.MaxValue);
}

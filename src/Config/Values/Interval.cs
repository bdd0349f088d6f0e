namespace Cfg;

/// <summary>A range of whole numbers.</summary>
[Value]
public sealed partial record Interval : TableRecordBase
{
    public int Min { get; init; }
    public int Max { get; init; }

    /// <summary>A random whole number from Min to Max, both included.</summary>
    public int Value => (int)Random.Shared.NextInt64(Min, Max + 1L);

    /// <summary>A random number from Min to Max + 1.</summary>
    public float FloatValue => Min + Random.Shared.NextSingle() * (Max + 1f - Min);

    /// <summary>Max itself is outside, so that ranges can follow one another.</summary>
    public bool IfInRange(int value) => Min <= value && value < Max;
}

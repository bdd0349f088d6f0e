namespace Cfg;

/// <summary>A range of whole numbers.</summary>
[Value]
public sealed partial record Interval : TableRecordBase
{
    public int Min { get; init; }
    public int Max { get; init; }

    /// <summary>A random whole number from Min to Max, both included.</summary>
    public int Value => ValueBy(Random.Shared);

    /// <summary>A random number from Min to Max + 1.</summary>
    public float FloatValue => FloatValueBy(Random.Shared);

    /// <summary>For those whose chance can be repeated.</summary>
    public int ValueBy(Random chance) => (int)chance.NextInt64(Min, Max + 1L);

    public float FloatValueBy(Random chance) => Min + chance.NextSingle() * (Max + 1f - Min);

    /// <summary>Max itself is outside, so that ranges can follow one another.</summary>
    public bool IfInRange(int value) => Min <= value && value < Max;
}

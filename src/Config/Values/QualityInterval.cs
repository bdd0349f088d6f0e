namespace Cfg;

/// <summary>The values that a trait of a grade can have.</summary>
[Value]
public sealed partial record QualityInterval : TableRecordBase
{
    public Quality Quality { get; init; }
    public BigInteger ValueMin { get; init; }
    public BigInteger ValueMax { get; init; }
}

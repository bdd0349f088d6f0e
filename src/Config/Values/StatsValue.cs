namespace Cfg;

/// <summary>A base value of a stat.</summary>
[Value]
public sealed partial record StatsValue : TableRecordBase
{
    public StatsType Type { get; init; }
    public BigInteger Value { get; init; }
}

namespace Cfg;

/// <summary>A bonus; a ratio is in ten-thousandths.</summary>
[Value]
public sealed partial record StatsAdd : TableRecordBase
{
    public StatsType Type { get; init; }
    public BigInteger Value { get; init; }
    public bool IsRatio { get; init; }
}

namespace Cfg;

/// <summary>A change of a stat in the middle of a fight.</summary>
[Value]
public sealed partial record StageStatsAdd : TableRecordBase
{
    /// <summary>In seconds.</summary>
    public int Delay { get; init; }
    public StatsType Type { get; init; }
    public BigInteger Value { get; init; }
    public bool IsRatio { get; init; }
}

using System.Numerics;

namespace Cfg;

[Value]
public sealed partial record StageStatsAdd : TableRecordBase
{
    public int Delay { get; init; }
    public StatsType Type { get; init; }
    public BigInteger Value { get; init; }
    public bool IsRatio { get; init; }
}

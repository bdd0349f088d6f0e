using System.Numerics;

namespace Cfg;

[Value]
public sealed partial record StatsAdd : TableRecordBase
{
    public StatsType Type { get; init; }
    public BigInteger Value { get; init; }
    public bool IsRatio { get; init; }
}

using System.Numerics;

namespace Cfg;

[Value]
public sealed partial record StatsValue : TableRecordBase
{
    public StatsType Type { get; init; }
    public BigInteger Value { get; init; }
}

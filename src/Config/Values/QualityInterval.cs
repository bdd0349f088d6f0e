using System.Numerics;

namespace Cfg;

[Value]
public sealed partial record QualityInterval : TableRecordBase
{
    public Quality Quality { get; init; }
    public BigInteger ValueMin { get; init; }
    public BigInteger ValueMax { get; init; }
}

using System.Numerics;

namespace Cfg.Relic;

[Table]
public sealed partial record CfgRelicEnhance : TableRecordBase
{
    public int Id { get; init; }
    public RelicClass Class { get; init; }
    public int Level { get; init; }
    public BigInteger Cost { get; init; }
}

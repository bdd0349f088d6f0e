namespace Cfg;

[Value]
public sealed partial record EnhanceInfo : TableRecordBase
{
    public StatsAdd Stats { get; init; } = new();
    public BigInteger Cost { get; init; }
}

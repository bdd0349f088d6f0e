namespace Cfg.Relic;

/// <summary>The price of a relic level.</summary>
[Table]
public sealed partial record CfgRelicEnhance : TableRecordBase
{
    public int Id { get; init; }
    public RelicClass Class { get; init; }
    /// <summary>The level that the step leads to.</summary>
    public int Level { get; init; }
    public BigInteger Cost { get; init; }
}

namespace Cfg;

[Value]
public sealed partial record MarketShopRarityItem : TableRecordBase
{
    public RarityType Rarity { get; init; }
    public Interval NumRange { get; init; } = new();
    public int Price { get; init; }
}

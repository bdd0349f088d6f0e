namespace Cfg;

[Value]
public sealed partial record MarketShopItem : TableRecordBase
{
    [IdOf(typeof(CfgProps))] public int PropsId { get; init; }
    public Interval NumRange { get; init; } = new();
    public int Price { get; init; }
}

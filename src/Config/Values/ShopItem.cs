namespace Cfg;

[Value]
public sealed partial record ShopItem : TableRecordBase
{
    public ShopItemType Type { get; init; }
    public int Id { get; init; }
    public int Num { get; init; }
    public string BgPath { get; init; } = "";
}

using System.Globalization;

namespace Cfg.Purchase;

[Table]
public sealed partial record CfgShopItem : TableRecordBase
{
    public int Id { get; init; }
    public int Loc { get; init; }
    public ShopItemPage Page { get; init; }
    public int SubPage { get; init; }
    public List<Item> ShopItems { get; init; } = [];
    public float Price { get; init; }
    public ShopBuyType BuyType { get; init; }
    public ShopLimitType ShopLimitType { get; init; }
    public List<Item> PropPrice { get; init; } = [];
    public int PurchaseLimit { get; init; }
    public int DiscountValue { get; init; }
    public List<int> PriceDes { get; init; } = [];
    [IdOf(typeof(CfgShopItemStyle))] public int Style { get; init; }
    [Text] public int Name { get; init; }
    public string Sku { get; init; } = "";
    public List<Item> FirstBuyItems { get; init; } = [];

    /// <summary>The price in yuan.</summary>
    public string GetSdkPrice() => string.Create(CultureInfo.InvariantCulture, $"{Price:G7}元");
}

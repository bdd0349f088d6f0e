namespace Cfg.Purchase;

/// <summary>Something on sale.</summary>
[Table]
public sealed partial record CfgShopItem : TableRecordBase
{
    public int Id { get; init; }
    public int Loc { get; init; }
    public ShopItemPage Page { get; init; }
    /// <summary>What it means depends on the page.</summary>
    public int SubPage { get; init; }
    public List<Item> ShopItems { get; init; } = [];
    /// <summary>In yuan, for Iap.</summary>
    public float Price { get; init; }
    public ShopBuyType BuyType { get; init; }
    public ShopLimitType ShopLimitType { get; init; }
    public List<Item> PropPrice { get; init; } = [];
    /// <summary>0 for any number.</summary>
    public int PurchaseLimit { get; init; }
    public int DiscountValue { get; init; }
    /// <summary>What it means depends on the page.</summary>
    public List<int> PriceDes { get; init; } = [];
    [IdOf(typeof(CfgShopItemStyle))] public int Style { get; init; }
    [Text] public int Name { get; init; }
    /// <summary>Empty unless BuyType is Iap.</summary>
    public string Sku { get; init; } = "";
    public List<Item> FirstBuyItems { get; init; } = [];

    /// <summary>The price in yuan.</summary>
    public string GetSdkPrice() => string.Create(CultureInfo.InvariantCulture, $"{Price:G7}元");
}

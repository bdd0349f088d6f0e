namespace Halvost.Rules;

/// <summary>How often something was bought, and whether it may be bought again.</summary>
public static class ShopLimits
{
    /// <summary>An offer of seven days that comes back when they are over.</summary>
    public const int WeekGift = 90102;

    public const int WeekCardDays = 7, MonthCardDays = 30;

    static CfgCommon Common => TableMgr.Tables.TbCommon.Data;

    /// <summary>Purchases within the item's own period.</summary>
    public static int BuyCount(ShopData shop, CfgShopItem item) => Count(item.ShopLimitType switch
    {
        ShopLimitType.Day => shop.ShopDays,
        ShopLimitType.Week => shop.ShopWeeks,
        ShopLimitType.Month => shop.ShopMonths,
        _ => shop.Shops,
    }, item.Id);

    public static int HistoryCount(ShopData shop, int id) => Count(shop.PurchaseHistory, id);

    public static bool IsAllowed(ShopData shop, CfgShopItem item, long now)
    {
        if (item.Page == ShopItemPage.Special) return !shop.ShopTimes.ContainsKey(item.Id);
        // What runs out is sold once at a time.
        if (shop.ShopTimes.TryGetValue(item.Id, out var end)) return end <= now;
        return item.Id == WeekGift || item.PurchaseLimit == 0 || BuyCount(shop, item) < item.PurchaseLimit;
    }

    /// <summary>How many days it lasts, the one on which it is bought among them; 0 for what never runs out.</summary>
    public static int Days(CfgShopItem item) =>
        item.Id == WeekGift ? Common.SecretShopItemIdDaily60Duration / (int)GameCalendar.Day :
        item.Id == Common.WeekCardShopItemId ? WeekCardDays :
        item.Id == Common.MonthCardShopItemId ? MonthCardDays : 0;

    public static bool HasVipCard(ShopData shop) => shop.Shops.ContainsKey(Common.VipCardShopItemId);
    public static bool HasMonthCard(ShopData shop) => shop.ShopTimes.ContainsKey(Common.MonthCardShopItemId);
    public static bool HasWeekCard(ShopData shop) => shop.ShopTimes.ContainsKey(Common.WeekCardShopItemId);

    /// <summary>All that was ever paid, in whole units of money.</summary>
    public static int TotalPaid(ShopData shop) => shop.ShopIaps.Values.Sum();

    static int Count(IDictionary<int, int> counts, int id) => counts.TryGetValue(id, out var count) ? count : 0;
}

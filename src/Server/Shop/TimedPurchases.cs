namespace Halvost.Server;

/// <summary>What is bought for some days: the cards, and the free discounts of a week.</summary>
static class TimedPurchases
{
    static IEnumerable<CfgShopItem> Rows(ShopData shop) =>
        shop.ShopTimes.Keys.Select(id => TableMgr.Tables.TbShopItem.GetOrDefault(id)).OfType<CfgShopItem>().Where(row => ShopLimits.Days(row) > 0);

    /// <summary>The end of so many of them, the day on which they are bought among their days.</summary>
    static int EndOf(Player player, CfgShopItem item, int count = 1) => (int)(GameCalendar.DayStart(player.Now) + count * ShopLimits.Days(item) * GameCalendar.Day);

    static string NameOf(int id) => string.Create(CultureInfo.InvariantCulture, $"shop {id}");

    public static void Begin(Player player, CfgShopItem item) => player.Data.ShopData.ShopTimes[item.Id] = player.Begin(NameOf(item.Id), EndOf(player, item));

    /// <summary>What has run out can be bought again. What has not run out after all goes on.</summary>
    public static void Update(Player player)
    {
        var (shop, own, now) = (player.Data.ShopData, player.Own, player.Now);
        foreach (var row in Rows(shop))
        {
            var (end, period) = (shop.ShopTimes[row.Id], ShopLimits.Days(row) * GameCalendar.Day);
            shop.ShopTimes[row.Id] = player.Mend(NameOf(row.Id), end, EndOf(player, row, Math.Max(1, shop.Shops.GetValueOrDefault(row.Id))) - now);
            // By a clock that was behind an earlier one may have been running with it.
            if (shop.ShopTimes[row.Id] > Math.Max(end, now)) shop.Shops[row.Id] = (int)((shop.ShopTimes[row.Id] - GameCalendar.DayStart(now) + period - 1) / period);
        }
        foreach (var ((id, count, day, taken), end, _) in own.EndedPurchases.Return(now, own.Days))
        {
            // Bought again meanwhile, it lasts longer by what was left.
            shop.ShopTimes[id] = (int)(shop.ShopTimes.TryGetValue(id, out var other) ? other + end - GameCalendar.DayStart(now) : end);
            shop.Shops[id] = shop.Shops.GetValueOrDefault(id) + count;
            if (day == player.World.Clock.Day) SetTaken(player.Data.SecretShopData, id, taken);
        }
        foreach (var row in Rows(shop).Where(row => shop.ShopTimes[row.Id] <= now).ToArray())
        {
            own.EndedPurchases.Put(new(row.Id, shop.Shops.GetValueOrDefault(row.Id), own.PurchaseDay, Taken(player.Data.SecretShopData, row.Id)), shop.ShopTimes[row.Id], own.Days);
            shop.ShopTimes.Remove(row.Id);
            shop.Shops.Remove(row.Id);
        }
        own.PurchaseDay = player.World.Clock.Day;
    }

    static int[] Taken(SecretShopData data, int id) => id == ShopLimits.WeekGift ? [.. data.IapSecretShopDayGifts] : [id == TableMgr.Tables.TbCommon.Data.MonthCardShopItemId ? data.MonthCardRecTime : data.WeekCardRecTime];

    static void SetTaken(SecretShopData data, int id, int[] taken)
    {
        if (id == ShopLimits.WeekGift)
        {
            data.IapSecretShopDayGifts.Clear();
            data.IapSecretShopDayGifts.Add(taken);
        }
        else if (id == TableMgr.Tables.TbCommon.Data.MonthCardShopItemId) data.MonthCardRecTime = taken[0];
        else data.WeekCardRecTime = taken[0];
    }
}

/// <param name="Day">The last day on which it counted.</param>
/// <param name="Taken">What was taken of it on that day, as the snapshot tells it.</param>
public sealed record EndedPurchase(int Id, int Count, int Day, int[] Taken);

public sealed partial class Memory
{
    public Aside<EndedPurchase> EndedPurchases { get; set; } = new();
    /// <summary>When they were looked at last.</summary>
    public int PurchaseDay { get; set; }
}

namespace Halvost.Server;

/// <summary>What all purchases have in common, however they are paid.</summary>
static class Sales
{
    /// <summary>When something runs out that never does.</summary>
    const int endOfTime = int.MaxValue;

    /// <summary>A row that the player may buy now; refuses all others.</summary>
    public static CfgShopItem Offer(Player player, int id, params ReadOnlySpan<ShopBuyType> payments)
    {
        var item = TableMgr.Tables.TbShopItem.GetOrDefault(id) ?? throw new Refusal(ErrorCode.Error, $"nothing on sale is {id}");
        Call.Require(payments.Contains(item.BuyType), reason: $"{id} is bought with {item.BuyType}");
        var system = ShopSystems.Of(item);
        Call.Require(system == SystemUnLockType.None || !Unlocking.IsLocked(system, player.Data.SystemUnlockData.UnlockedSystems), reason: $"{id} belongs to {system}, which is locked");
        Call.Require(ShopLimits.IsAllowed(player.Data.ShopData, item, player.Now), ErrorCode.ShopItemLimit);
        foreach (var feature in Registry.Features) feature.Sell(player, item);
        return item;
    }

    /// <summary>Gives the goods and counts the purchase.</summary>
    /// <returns>What it brought.</returns>
    public static Receipt HandOver(Call call, CfgShopItem item)
    {
        var (bag, data) = (call.Player.Bag, call.Player.Data.ShopData);
        var goods = bag.Add(item.ShopItems);
        if (item is { Page: ShopItemPage.Purchase, PriceDes: [_, _, var bonus, ..] } && ShopLimits.HistoryCount(data, item.Id) == 0) goods.Add(bag.Add(PropsType.Gem, bonus));
        if (item.Page == ShopItemPage.Special) data.ShopTimes[item.Id] = endOfTime;
        if (item.BuyType == ShopBuyType.Iap) Add(data.ShopIaps, (int)GameCalendar.DayStart(call.Now), (int)MathF.Round(item.Price));
        Add(item.ShopLimitType switch
        {
            ShopLimitType.Day => data.ShopDays,
            ShopLimitType.Week => data.ShopWeeks,
            ShopLimitType.Month => data.ShopMonths,
            _ => data.Shops,
        }, item.Id, 1);
        Add(data.PurchaseHistory, item.Id, 1);
        foreach (var feature in Registry.Features) feature.Sold(call, item, goods);
        return goods;
    }

    static void Add(MapField<int, int> counts, int key, int count) => counts[key] = counts.GetValueOrDefault(key) + count;
}

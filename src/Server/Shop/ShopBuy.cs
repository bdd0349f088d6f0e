using Buf;
using Cfg;
using Cfg.Purchase;
using Google.Protobuf.Collections;
using Halvost.Rules;

namespace Halvost.Server;

/// <summary>What is free, or paid with items.</summary>
sealed class ShopBuy : Handler<C2SShopBuy, S2CShopBuy>
{
    protected override S2CShopBuy Answer(Call call, C2SShopBuy request)
    {
        var (player, data) = (call.Player, call.Player.Data.ShopData);
        var item = TableMgr.Tables.TbShopItem.GetOrDefault(request.Id) ?? throw new Refusal(ErrorCode.Error, $"nothing on sale is {request.Id}");
        Call.Require(item.BuyType is ShopBuyType.Free or ShopBuyType.Prop, reason: $"{item.Id} is bought with {item.BuyType}");
        Call.Require(LockOf(item.Page) is not { } place || player.Data.SystemUnlockData.UnlockedSystems.Contains((int)place), reason: $"the page {item.Page} is locked");
        Call.Require(ShopLimits.IsAllowed(data, item, call.Now), ErrorCode.ShopItemLimit);
        if (item.BuyType == ShopBuyType.Prop)
            foreach (var price in item.PropPrice) player.Bag.Pay(price);
        var reply = new S2CShopBuy { CostDatas = { player.Bag.Costs } };
        // What pays may also be won; both would become one.
        player.Bag.Begin();
        player.Bag.Add(item.ShopItems);
        reply.DropDatas.Add(player.Bag.Gains);
        Count(data, item);
        reply.ShopData = data;
        return reply;
    }

    static SystemUnLockType? LockOf(ShopItemPage page) => page switch
    {
        ShopItemPage.Daily or ShopItemPage.Weekly or ShopItemPage.StarAsh => SystemUnLockType.Shop,
        ShopItemPage.SecretShop => SystemUnLockType.SecretShop,
        ShopItemPage.FarmVip or ShopItemPage.FarmDay or ShopItemPage.FarmWeek => SystemUnLockType.FlowerRoom,
        _ => null,
    };

    internal static void Count(ShopData data, CfgShopItem item)
    {
        AddOne(item.ShopLimitType switch
        {
            ShopLimitType.Day => data.ShopDays,
            ShopLimitType.Week => data.ShopWeeks,
            ShopLimitType.Month => data.ShopMonths,
            _ => data.Shops,
        }, item.Id);
        AddOne(data.PurchaseHistory, item.Id);
    }

    static void AddOne(MapField<int, int> counts, int id) => counts[id] = counts.GetValueOrDefault(id) + 1;
}

using Cfg.Market;

namespace Halvost.Content.Tables;

/// <summary>
/// The market keeps its own coins and points; the world only takes the gems, and hands over what the points have bought. So
/// what may be had for points stands here once more, free, with limits that nobody reaches who earns his points.
/// </summary>
sealed partial class ShopItems
{
    const int OffersADay = 10, CopiesADay = 30;

    static void AddMarket(TableRows rows)
    {
        var market = (CfgMarketBase)rows.Of(CfgMarketBase.TableFile)[0];
        rows.Add(Deed(1, market.DoubleRewardsTimeCost), Deed(2, market.GemOfflineCost));
        rows.Add(market.RefreshShopCost.Distinct().Select((gems, i) => Deed(3 + i, gems)));

        rows.Add(market.FixedShopItems.SelectMany(offers => offers).DistinctBy(offer => offer.PropsId).Select(offer => Gift(offer.PropsId, offer.NumRange.Min, OffersADay)));
        foreach (var item in rows.Of(CfgProps.TableFile).Cast<CfgProps>().Where(item => item.Type is PropsType.Weapon or PropsType.Armor or PropsType.Skill or PropsType.Pet))
            if (market.RandomShopItems.Find(copy => copy.Rarity == item.Rarity) is { } copy) rows.Add(Gift(item.Id, copy.NumRange.Min, CopiesADay));

        // The last of the market's tasks brings a portrait.
        foreach (var quest in rows.Of(CfgMarketQuest.TableFile).Cast<CfgMarketQuest>())
            if (quest.Rewards.DropsId != Ids.Props.MarketPoint) rows.Add(Gift(quest.Rewards.DropsId, (int)quest.Rewards.Num, 1) with { ShopLimitType = ShopLimitType.Forever });

        // Gems for something that only the market knows.
        static CfgShopItem Deed(int number, int gems) =>
            Goods(Ids.Shop.Of(ShopItemPage.Unlock, number, (int)SystemUnLockType.GameMarket), ShopItemPage.Unlock, Ids.Props.Gem, 0, Ids.Props.Gem, gems, ShopLimitType.Forever, 0) with
            {
                SubPage = (int)SystemUnLockType.GameMarket,
                ShopItems = [],
                Name = TextIds.SystemName(SystemUnLockType.GameMarket),
            };

        static CfgShopItem Gift(int item, int number, int aDay) =>
            Free(Ids.Shop.Market(item), ShopItemPage.Unlock, [Reward.Of(item, number)]) with { SubPage = (int)SystemUnLockType.GameMarket, PurchaseLimit = aDay, Name = TextIds.PropsName(item) };
    }
}

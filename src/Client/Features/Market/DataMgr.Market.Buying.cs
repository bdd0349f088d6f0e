using Cfg.Market;

namespace Halvost.Game;

// What is paid in the market. Gems and goods pass through the shop's rows; everything else is between the player and his record.
public sealed partial class DataMgr
{
    const int MarketOverText = 5028011;

    readonly OneAtATime owedGoods = new();

    /// <summary>Pays with coins, or tells that there are too few.</summary>
    bool BuyInMarket(BigInteger cost, Func<GameMarketData, bool> buy)
    {
        if (ShowCommonTipsEvent.CheckPropsNumThenSendTips(PropsType.MarketCoin, 0, cost) || !buy(Market)) return false;
        AnnounceMarketNum(PropsType.MarketCoin, -cost);
        SaveMarket();
        Badge(RefreshMarketRedDot).Ask();
        return true;
    }

    // ---- workbenches ----

    public bool UnlockMarketWorkbench(int type)
    {
        if (!Market.CanUnlock(type) || !BuyInMarket(TableMgr.Tables.TbMarketWorkbench.Get(type).UnlockCost, data => data.UnlockWorkbench(type))) return false;
        MarketWorkbenchUnlockEvent.SendEventMessage(type, 1);
        return true;
    }

    public bool UpgradeWorkbench(int type)
    {
        var level = Market.WorkbenchLevel(type);
        if (level == 0 || Market.IsAtTop(type) || !BuyInMarket(Market.UpgradeCost(type), data => data.UpgradeWorkbench(type))) return false;
        MarketWorkbenchUpgradeEvent.SendEventMessage(type, level, level + 1);
        return true;
    }

    public bool HasWorkbenchSiteCanUnlock(int type) => Market.OpenSites(type) < Market.SiteCount(type);

    /// <summary>All that its level allows; they cost nothing.</summary>
    public void UnlockMarketWorkbenchSite(int type)
    {
        for (var site = 0; site < Market.SiteCount(type); site++)
            if (Market.OpenSite(type, site)) MarketWorkbenchUnlockSiteEvent.SendEventMessage(type, Market.SiteState(type), site);
        SaveMarket();
    }

    // ---- abilities and quests ----

    public void UpgradeMarketAbility(CfgMarketAbility ability)
    {
        if (!Market.Ability.Contains(ability.Id) && BuyInMarket(ability.Cost, data => data.Learn(ability))) MarketAbilityUpgradeEvent.SendEventMessage(ability.Id);
    }

    /// <summary>What a quest brings. Instead of something that he has already there are points.</summary>
    public (int Id, int Num) GetMarketQuestReward(CfgMarketQuest quest)
    {
        var (item, number) = (quest.Rewards.DropsId, (int)quest.Rewards.Num);
        var points = TableMgr.Tables.TbProps.Get(PropsType.MarketPoint, 0)!.Id;
        return item == points || GetPropsNum(item).IsZero || Market.CompletedQuestIds.Contains(quest.Id) ? (item, number) : (points, MarketEconomy.PointsInstead);
    }

    /// <summary>What it has brought; nothing when it could not be claimed.</summary>
    public async Task<(int Id, int Num)?> GetMarketQuestRewards(CfgMarketQuest quest)
    {
        if (!Market.CanClaim(quest)) return null;
        var (item, number) = GetMarketQuestReward(quest);
        if (TableMgr.Tables.TbProps.Get(item).Type == PropsType.MarketPoint)
        {
            Market.Points += number;
            AnnounceMarketNum(PropsType.MarketPoint, number);
        }
        else if (await TakeMarketGoods(item, number) is null) return null;
        Market.CompletedQuestIds.Add(quest.Id);
        SaveMarket();
        Badge(RefreshMarketRedDot).Ask();
        MarketQuestCompleteEvent.SendEventMessage(quest.Id);
        return (item, number);
    }

    /// <summary>Tasks that were reached in time and not claimed: their points go on to the next market with the others.</summary>
    void ClaimAllMarketQuests()
    {
        // One opens the next.
        while (TableMgr.Tables.TbMarketQuest.DataList.Find(Market.CanClaim) is { } quest)
        {
            var (item, number) = GetMarketQuestReward(quest);
            if (TableMgr.Tables.TbProps.Get(item).Type == PropsType.MarketPoint) Market.Points += number;
            else Market.OwedQuestIds.Add(quest.Id);
            Market.CompletedQuestIds.Add(quest.Id);
        }
    }

    async Task FetchOwedGoods()
    {
        foreach (var id in Market.OwedQuestIds.ToList())
        {
            var goods = TableMgr.Tables.TbMarketQuest.Get(id).Rewards;
            if (await TakeMarketGoods(goods.DropsId, (int)goods.Num) is null) return;
            Market.OwedQuestIds.Remove(id);
            SaveMarket();
        }
    }

    // ---- what the world books ----

    /// <summary>What it brings belongs into the record before anything else is waited for.</summary>
    async Task<S2CShopBuy?> BuyForMarket(CfgShopItem? row)
    {
        if (row is null || await ShopService.Inst.RequestShopBuy(row.Id, shows: false) is not { Ok: true, Reply: var reply }) return null;
        Market.Honour(row);
        return reply;
    }

    Task<S2CShopBuy?> TakeMarketGoods(int item, int number) => BuyForMarket(MarketShop.RowOf(item, number));

    /// <summary>Pays gems for something that only the market knows.</summary>
    async Task<bool> PayMarketGems(int gems) => !ShowCommonTipsEvent.CheckPropsNumThenSendTips(PropsType.Gem, 0, gems) && await BuyForMarket(MarketShop.DeedFor(gems)) is not null;

    public async Task<bool> BuyMarketDoubleTime()
    {
        var market = TableMgr.Tables.TbMarketBase.Data;
        if (!await PayMarketGems(market.DoubleRewardsTimeCost)) return false;
        Market.DoubleRewardsTime += market.AdDoubleRewardsTime;
        SaveMarket();
        return true;
    }

    /// <summary>The coins; nothing when it did not come to that.</summary>
    public async Task<BigInteger?> BuyMarketBonus() => await PayMarketGems(TableMgr.Tables.TbMarketBase.Data.GemOfflineCost) ? GetMarketBonusCoins() : null;

    // ---- the shop ----

    void DrawMarketGoods()
    {
        Market.DrawGoods(GetPropsNum, BattleHelper.Random, TimeHelper.GetTimeStamp());
        SaveMarket();
    }

    /// <summary>Another day has other goods, and the first price for still others.</summary>
    /// <returns>False while they are today's.</returns>
    public bool RenewMarketGoods()
    {
        if (!IsMarketRunning() || GameCalendar.DayNumber(TimeHelper.GetTimeStamp()) <= Market.ShopDay) return false;
        Market.RefreshShopCount = 0;
        DrawMarketGoods();
        return true;
    }

    /// <summary>Draws new goods, once they are paid.</summary>
    public async Task<bool> TryRefreshMarketShopItems(bool isPaidWithGems)
    {
        if (!IsMarketRunning())
        {
            ShowCommonTipsEvent.SendEventMessage(MarketOverText);
            return false;
        }
        var isNewDay = RenewMarketGoods();
        if (isPaidWithGems)
        {
            // Whoever still sees yesterday's gets new ones for nothing.
            if (isNewDay) return true;
            if (!await PayMarketGems(Market.RefreshCost())) return false;
            Market.RefreshShopCount++;
        }
        DrawMarketGoods();
        return true;
    }

    /// <summary>What the server has handed over; nothing when it did not come to that.</summary>
    public async Task<IReadOnlyList<DeltaProps>?> BuyMarketShopItem(int index)
    {
        if (index >= Market.ShopItems.Count || Market.ShopItems[index] is not { IsBought: false } goods) return null;
        if (ShowCommonTipsEvent.CheckPropsNumThenSendTips(PropsType.MarketPoint, 0, goods.Price)) return null;
        if (await TakeMarketGoods(goods.Id, goods.Num) is not { } reply) return null;
        // A new login may have read the record anew meanwhile.
        if (Market.ShopItems.ElementAtOrDefault(index) is { } now && now.Id == goods.Id) now.IsBought = true;
        Market.Points -= goods.Price;
        AnnounceMarketNum(PropsType.MarketPoint, -goods.Price);
        SaveMarket();
        MarketBoughtProductEvent.SendEventMessage(index);
        return reply.DropDatas;
    }
}

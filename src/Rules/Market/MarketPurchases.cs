using Cfg.Market;

namespace Halvost.Rules;

/// <summary>
/// The world books a purchase at once, the game's record follows a moment later. A game that ended in between finds here what
/// it has paid for, and pays what it has.
/// </summary>
public static class MarketPurchases
{
    static CfgMarketBase Base => TableMgr.Tables.TbMarketBase.Data;

    /// <summary>To be called together with what the purchase brings, so that both are saved or neither.</summary>
    public static void Honour(this GameMarketData data, CfgShopItem row) => (data.Honoured ??= [])[row.Id] = data.Honoured.GetValueOrDefault(row.Id) + 1;

    /// <param name="bought">How often the world has sold a row.</param>
    /// <returns>Whether new goods have been paid.</returns>
    public static bool MakeUp(this GameMarketData data, Func<int, int> bought)
    {
        var (before, areGoodsDue) = (data.Honoured, false);
        data.Honoured = MarketShop.Rows.Select(row => (row.Id, Times: bought(row.Id))).Where(row => row.Times > 0).ToDictionary();
        // A record from before there was a count is as good as one that has had everything.
        if (before is null) return false;
        foreach (var row in MarketShop.Rows.OrderByDescending(row => row.ShopItems.Count))
            for (var missing = data.Honoured.GetValueOrDefault(row.Id) - before.GetValueOrDefault(row.Id); missing > 0; missing--)
            {
                if (row.ShopItems is [var goods]) data.Pay(goods.Id);
                else if (row.PropPrice[0].Num == Base.DoubleRewardsTimeCost) data.DoubleRewardsTime += Base.AdDoubleRewardsTime;
                else if (row.PropPrice[0].Num == Base.GemOfflineCost) data.Coins += data.BonusCoins();
                else (data.RefreshShopCount, areGoodsDue) = (data.RefreshShopCount + 1, true);
            }
        return areGoodsDue;
    }

    /// <summary>The world has handed it over already.</summary>
    static void Pay(this GameMarketData data, int item)
    {
        if (data.ShopItems.Find(goods => goods.Id == item && !goods.IsBought) is { } goods)
        {
            goods.IsBought = true;
            data.Points = BigInteger.Max(0, data.Points - goods.Price);
        }
        else if (TableMgr.Tables.TbMarketQuest.DataList.Find(quest => quest.Rewards.DropsId == item) is { } quest && !data.OwedQuestIds.Remove(quest.Id) && !data.CompletedQuestIds.Contains(quest.Id)) data.CompletedQuestIds.Add(quest.Id);
    }
}

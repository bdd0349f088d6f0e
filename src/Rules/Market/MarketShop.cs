using Cfg.Market;

namespace Halvost.Rules;

/// <summary>What the market's shop offers for points.</summary>
public static class MarketShop
{
    static CfgMarketBase Base => TableMgr.Tables.TbMarketBase.Data;

    /// <summary>Gems for the next refresh; the last price stays.</summary>
    public static int RefreshCost(this GameMarketData data) => Base.RefreshShopCost[Math.Min(data.RefreshShopCount, Base.RefreshShopCost.Count - 1)];

    /// <summary>New goods: the next of the fixed sets, and copies of what the player has.</summary>
    /// <param name="owned">How many of an item he has.</param>
    public static void DrawGoods(this GameMarketData data, Func<int, BigInteger> owned, Random random, long now)
    {
        data.ShopDay = GameCalendar.DayNumber(now);
        data.ShopItems.Clear();
        var sets = Base.FixedShopItems;
        data.CurFixedShopItemIndex = data.CurFixedShopItemIndex is >= 0 and var last && last + 1 < sets.Count ? last + 1 : 0;
        foreach (var offer in sets.Skip(data.CurFixedShopItemIndex).Take(1).SelectMany(set => set)) Add(offer.PropsId, offer.NumRange, offer.Price);

        var pool = TableMgr.Tables.TbProps.DataList.Where(item => IsCopied(item) && owned(item.Id).Sign > 0).ToLookup(item => item.Rarity);
        foreach (var entry in Base.RandomShopItems)
        {
            var rarity = entry.Rarity;
            while (rarity > 0 && !pool.Contains(rarity)) rarity--;
            if (rarity <= 0 || Base.RandomShopItems.Find(row => row.Rarity == rarity) is not { } price) continue;
            var choice = pool[rarity].ToList();
            Add(choice[random.Next(choice.Count)].Id, price.NumRange, price.Price);
        }

        void Add(int id, Interval range, int price) => data.ShopItems.Add(new() { Id = id, Num = random.Next(range.Min, range.Max + 1), Price = price });
    }

    /// <summary>The row by which the world hands over what points have bought.</summary>
    public static CfgShopItem? RowOf(int item, int number) => Rows.FirstOrDefault(row => row.BuyType == ShopBuyType.Free && row.ShopItems is [var goods] && goods.Id == item && goods.Num == number);

    /// <summary>The row by which it takes gems for what only the market knows.</summary>
    public static CfgShopItem? DeedFor(int gems) => Rows.FirstOrDefault(row => row.ShopItems.Count == 0 && row.PropPrice is [var price] && price.Num == gems);

    /// <summary>All that the world sells for the market.</summary>
    public static IEnumerable<CfgShopItem> Rows => TableMgr.Tables.TbShopItem.OfPage(ShopItemPage.Unlock).Where(row => row.SubPage == (int)SystemUnLockType.GameMarket);

    /// <summary>What the shop has copies of, once the player has one.</summary>
    public static bool IsCopied(CfgProps item) => item.Rarity != 0 && item.Type is PropsType.Weapon or PropsType.Armor or PropsType.Skill or PropsType.Pet;
}

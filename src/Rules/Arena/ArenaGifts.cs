namespace Halvost.Rules;

/// <summary>What the gifts bought for the arena add to its duels, tickets and shops. They are bought one after another; of the percentages those of the last one count.</summary>
public static class ArenaGifts
{
    static CfgCommon Common => TableMgr.Tables.TbCommon.Data;

    static bool IsBought(ShopData shop, int gift, long now) => TableMgr.Tables.TbShopItem.GetOrDefault(gift) is { } item && !ShopLimits.IsAllowed(shop, item, now);

    /// <summary>0 while there is none.</summary>
    public static int Last(ShopData shop, long now) => Common.ArenaGiftIds.FindLast(gift => IsBought(shop, gift, now));

    /// <summary>Comes on top of the score of a win.</summary>
    public static int ScoreBonus(ShopData shop, long now, int score) => Bonus(Common.ArenaGiftScoreAddition, Last(shop, now), score);

    /// <summary>Comes on top of the coins of a duel.</summary>
    public static int CoinBonus(ShopData shop, long now, int coins) => Bonus(Common.ArenaGiftCoinAddition, Last(shop, now), coins);

    static int Bonus(Dictionary<int, int> percent, int gift, int amount) => (int)MathF.Floor(percent.GetValueOrDefault(gift) / 100f * amount);

    /// <summary>How much of a total came from the gift.</summary>
    public static int ScoreShare(ShopData shop, long now, int total) => Share(Common.ArenaGiftScoreAddition, Last(shop, now), total);

    public static int CoinShare(ShopData shop, long now, int total) => Share(Common.ArenaGiftCoinAddition, Last(shop, now), total);

    static int Share(Dictionary<int, int> percent, int gift, int total) => total - (int)MathF.Floor(total / ((percent.GetValueOrDefault(gift) + 100) / 100f));

    /// <summary>Tickets of a day beyond those that everybody gets.</summary>
    public static int MoreTickets(ShopData shop, long now) => DayItem(shop, now, 0);

    /// <summary>Letters of a day.</summary>
    public static int Letters(ShopData shop, long now) => DayItem(shop, now, 1);

    static int DayItem(ShopData shop, long now, int place) =>
        place < Common.ArenaGiftIds.Count && Common.ArenaGiftIds[place] is var gift && IsBought(shop, gift, now) && Common.ArenaGiftDayRec.TryGetValue(gift, out var item) ? (int)item.Num : 0;

    // ---- the shops ----

    /// <summary>Tenths of the price that are left in the sale of the arena's and the guild's shop; 0 for no sale.</summary>
    public static int Sale(ShopData shop, long now) => Common.ArenaGiftIds is [.., var last] && IsBought(shop, last, now) && Common.ArenaGiftDayRec.TryGetValue(last, out var item) ? (int)item.Num : 0;

    public static int SalePrice(int price, int sale) => sale < 1 ? price : (int)(sale * 0.1f * price);
}

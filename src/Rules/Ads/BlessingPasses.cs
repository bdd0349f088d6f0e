namespace Halvost.Rules;

/// <summary>Three passes of the shop that improve blessings. The best one counts, except where a pass has a gift of its own.</summary>
public static class BlessingPasses
{
    static CfgCommon Common => TableMgr.Tables.TbCommon.Data;

    /// <param name="pass">0 to 2.</param>
    public static bool Has(ShopData shop, int pass) =>
        pass < Common.AdBuffShopIds.Count && TableMgr.Tables.TbShopItem.GetOrDefault(Common.AdBuffShopIds[pass]) is { } item && ShopLimits.BuyCount(shop, item) > 0;

    static int Best(ShopData shop) => Has(shop, 2) ? 2 : Has(shop, 1) ? 1 : Has(shop, 0) ? 0 : -1;

    /// <summary>Free blessings a day.</summary>
    public static int FreeCount(ShopData shop) => Has(shop, 0) ? 1 : 0;

    /// <summary>Experience of one blessing.</summary>
    public static int Exp(ShopData shop) => Has(shop, 1) ? 2 : 1;

    /// <summary>Seconds on top.</summary>
    public static int ExtraTime(ShopData shop, int seconds) => Percent(shop, Common.AdBuffTimeAddition, seconds);

    /// <summary>Off the price.</summary>
    public static int Discount(ShopData shop) => Percent(shop, Common.AdBuffCostGemSub, (int)Common.AdBuffProp.Num);

    public static int HighAddition(ShopData shop, AdType type)
    {
        var place = type - AdType.BattleBuffHp;
        return place is >= 0 and <= 2 && Has(shop, 2) ? Common.AdBuffHighAddition[place] : 0;
    }

    /// <param name="taken">Blessings of that kind today.</param>
    public static bool IsFree(ShopData shop, int taken) => taken <= FreeCount(shop);

    public static int Price(ShopData shop) => (int)Common.AdBuffProp.Num - Discount(shop);

    static int Length(CfgAdConfig blessing, bool isFree) => isFree ? blessing.AdFirstFreeTime : blessing.AdTime;

    /// <summary>Seconds that a blessing lasts.</summary>
    public static int Duration(ShopData shop, CfgAdConfig blessing, bool isFree) => Length(blessing, isFree) + PackTime(shop, blessing, isFree);

    /// <summary>How many of them come from packs.</summary>
    public static int PackTime(ShopData shop, CfgAdConfig blessing, bool isFree) => ExtraTime(shop, Length(blessing, isFree));

    static int Percent(ShopData shop, List<int> percent, int amount) =>
        Best(shop) is var best and >= 0 ? (int)MathF.Round(percent[best] / 100f * amount) : 0;
}

namespace Halvost.Content.Tables;

/// <summary>Nobody reads "-75%" on what another pack, or the summons beside it, sell for less.</summary>
sealed class DiscountRules : TableRules
{
    /// <summary>What one of each is worth in gems.</summary>
    double ticket, starAsh, yuan;

    protected override void Check()
    {
        ticket = Tables.TbCommon.Data.ShopSummonGemCost.Min(cost => (double)cost.Value.Num / cost.Key);
        var trade = Tables.TbShopItem.OfPage(ShopItemPage.StarAsh).FirstOrDefault(row => TypeOf(row.ShopItems[0].Id) == PropsType.RandomTicket);
        starAsh = trade is null ? 0 : ticket * (double)trade.ShopItems[0].Num / (double)trade.PropPrice[0].Num;
        var gems = Tables.TbShopItem.OfPage(ShopItemPage.Purchase);
        yuan = gems is [{ PriceDes: [var first, ..], Price: > 0 }, ..] ? first / gems[0].Price : 0;

        var packs = Tables.TbShopItem.DataList.Where(row => row.DiscountValue > 0).ToList();
        foreach (var pack in packs)
        {
            var worths = new List<(double Gems, string Where)>();
            if (pack.ShopItems.TrueForAll(goods => WorthOf(goods) > 0)) worths.Add((pack.ShopItems.Sum(WorthOf), "one by one"));
            foreach (var other in packs)
                if (other != pack && HasSameKinds(pack, other)) worths.Add((FullPriceOf(other) * TimesOf(pack, other), $"at the full price of pack {other.Id}"));
            if (worths.Count == 0) continue;

            var (worth, where) = worths.Min();
            // Rounded down, but 75 that comes out as 74.999999 is 75.
            var most = (int)Math.Floor(100 * (1 - PriceOf(pack) / worth) + 1e-6);
            Expect(pack.DiscountValue <= most, pack, $"DiscountValue must be {most} at most: it costs {PriceOf(pack):0} gems, and {where} the same costs {worth:0}");
        }
    }

    double PriceOf(CfgShopItem pack) => pack.BuyType == ShopBuyType.Iap ? pack.Price * yuan : (double)pack.PropPrice[0].Num;

    /// <summary>What the pack would cost without its discount.</summary>
    double FullPriceOf(CfgShopItem pack) => PriceOf(pack) * 100 / (100 - pack.DiscountValue);

    /// <summary>0 for what isn't sold by itself.</summary>
    double WorthOf(Item goods) => (double)goods.Num * TypeOf(goods.Id) switch
    {
        PropsType.Gem => 1,
        PropsType.SkillTicket or PropsType.PetTicket or PropsType.MagicGearTicket or PropsType.RandomTicket => ticket,
        PropsType.StarAsh => starAsh,
        _ => 0,
    };

    static bool HasSameKinds(CfgShopItem pack, CfgShopItem other) => pack.ShopItems.Select(goods => goods.Id).ToHashSet().SetEquals(other.ShopItems.Select(goods => goods.Id));

    /// <summary>How many of the other pack hold as much of everything.</summary>
    static double TimesOf(CfgShopItem pack, CfgShopItem other) =>
        pack.ShopItems.Max(goods => (double)goods.Num / (double)other.ShopItems.First(same => same.Id == goods.Id).Num);
}

using Cfg;
using Cfg.Purchase;

namespace Halvost.Content.Tables;

/// <summary>Everything on sale.</summary>
sealed class ShopItems : ITableSource
{
    public void AddTo(TableRows rows)
    {
        rows.Add(
            Pack(Ids.Shop.GiftSkills, ShopItemPage.Package, 0, 6, new() { Id = Ids.Props.SkillTicket, Num = 70 }, new() { Id = Ids.Props.Gem, Num = 300 }),
            Pack(Ids.Shop.GiftPets, ShopItemPage.Package, 0, 6, new() { Id = Ids.Props.PetTicket, Num = 70 }, new() { Id = Ids.Props.Gem, Num = 300 }),
            Pack(Ids.Shop.GiftGear, ShopItemPage.Package, 0, 6, new() { Id = Ids.Props.MagicGearTicket, Num = 70 }, new() { Id = Ids.Props.Gem, Num = 300 }));
        for (int i = 1; i <= 3; i++)
            rows.Add(Pack(Ids.Shop.Blessing(i), ShopItemPage.Package, 1, 6 * i, new Item { Id = Ids.Props.Gem, Num = 300 * i }));
        rows.Add(
            Pack(Ids.Shop.AutoMergeAdv, ShopItemPage.Special, 0, 12, new Item { Id = Ids.Props.AutoMergeAdv, Num = 1 }),
            Pack(Ids.Shop.Pass, ShopItemPage.Pass, 0, 30, new Item { Id = Ids.Props.PremiumPass, Num = 1 }),
            Pack(Ids.Shop.PassPlus, ShopItemPage.Pass, 0, 68, new Item { Id = Ids.Props.PremiumPassPlus, Num = 1 }),
            Pack(Ids.Shop.SecretDaily1, ShopItemPage.SecretShop, 1, 1, new Item { Id = Ids.Props.Gem, Num = 100 }),
            Pack(Ids.Shop.SevenDayGift, ShopItemPage.SecretShop, 1, 6, new Item { Id = Ids.Props.Gem, Num = 600 }),
            Pack(Ids.Shop.SecretDaily3, ShopItemPage.SecretShop, 1, 3, new Item { Id = Ids.Props.Gem, Num = 300 }),
            Pack(Ids.Shop.SecretDaily6, ShopItemPage.SecretShop, 1, 6, new Item { Id = Ids.Props.Gem, Num = 600 }),
            Pack(Ids.Shop.CardsGift, ShopItemPage.SecretShop, 4, 0, new Item { Id = Ids.Props.Gem, Num = 50 }),
            Pack(Ids.Shop.VipCard, ShopItemPage.SecretShop, 4, 68, new Item { Id = Ids.Props.Gem, Num = 2000 }),
            Pack(Ids.Shop.MonthCard, ShopItemPage.SecretShop, 4, 30, new Item { Id = Ids.Props.Gem, Num = 1000 }),
            Pack(Ids.Shop.WeekCard, ShopItemPage.SecretShop, 4, 12, new Item { Id = Ids.Props.Gem, Num = 400 }));
        for (int i = 1; i <= 3; i++)
            rows.Add(Pack(Ids.Shop.ArenaGift(i), ShopItemPage.ArenaGift, 1, 6 * i, new Item { Id = Ids.Props.ArenaCoin, Num = 300 * i }));
    }

    static CfgShopItem Pack(int id, ShopItemPage page, int subPage, int price, params List<Item> items) => new()
    {
        Id = id,
        Page = page,
        SubPage = subPage,
        ShopItems = items,
        Price = price,
        BuyType = price == 0 ? ShopBuyType.Free : ShopBuyType.Iap,
        ShopLimitType = price == 0 ? ShopLimitType.Day : ShopLimitType.Forever,
        PurchaseLimit = 1,
        Sku = price == 0 ? "" : $"pack.{id}",
    };
}

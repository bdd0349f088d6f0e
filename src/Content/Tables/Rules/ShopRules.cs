/*
 * Checks the rows of the shop, then its pages, the pass and the rewards for payments. CheckRows
 * looks at one row at a time, apart from the Skus, which must differ across the whole table.
 * CheckPages goes through Page, Holds and Part, which pick rows by page, by the kind of thing
 * inside and by SubPage; Part also returns its rows, so that the caller can check them further.
 * Since goods are found by their place, the order and number of rows are part of what is checked.
 */
namespace Halvost.Content.Tables;

/// <summary>The shop's pages, which windows take by their places; the pass; presents for payments.</summary>
sealed class ShopRules : TableRules
{
    // Whoever runs out of these is shown a pack with them.
    static readonly PropsType[] offered = [PropsType.Pickaxe, PropsType.Drill, PropsType.Bomb, PropsType.Crystal, PropsType.ResearchScroll];

    protected override void Check()
    {
        CheckRows();
        CheckPages();
        CheckPass();
        CheckPayments();
    }

    void CheckRows()
    {
        // Gathers the Skus of all pages, because the same one on two pages would leave open which
        // row was paid for.
        var products = new Dictionary<string, CfgShopItem>();
        foreach (var item in Tables.TbShopItem.DataList)
        {
            // What a feature sells in a window of its own may be a deed: its handler does what was paid for.
            Expect(item.ShopItems.Count > 0 || item.Page == ShopItemPage.Unlock, item, "is empty");
            // Four ways to pass: the row is on another page, its SubPage is 0, it begins with a
            // relic, whose SubPage is a level and not a system, or its system has a row in
            // TbSystemUnLock.
            Expect(item.Page != ShopItemPage.Unlock || item.SubPage == 0 || item.ShopItems is [var relic, ..] && TypeOf(relic.Id) == PropsType.Relic || Tables.TbSystemUnLock.GetByType((SystemUnLockType)item.SubPage) is not null, item, "SubPage must be the system that it belongs to, or 0");
            Expect(item.BuyType is ShopBuyType.Prop or ShopBuyType.Free or ShopBuyType.Iap, item, $"nobody can pay with {item.BuyType}");
            // Compares two conditions, so an Iap row without a Sku fails, and so does a free row
            // with one.
            Expect((item.BuyType == ShopBuyType.Iap) == (item.Sku.Length > 0), item, "a Sku belongs to what money buys, and to nothing else");
            Expect(item.BuyType != ShopBuyType.Iap || item.Price > 0, item, "has no price");
            // The pattern needs a first price that is not zero, so an empty list of prices fails
            // too.
            Expect(item.BuyType != ShopBuyType.Prop || item.PropPrice is [{ Num.IsZero: false }, ..], item, "has no price");
            // TryAdd tests and stores in one step: the first row takes the Sku, and a second with
            // the same one is reported. Rows without a Sku are left out, as they would all
            // collide.
            Expect(item.Sku.Length == 0 || products.TryAdd(item.Sku, item), item, $"Sku {item.Sku} is taken");
        }
    }

    void CheckPages()
    {
        var (daily, weekly) = (Page(ShopItemPage.Daily), Page(ShopItemPage.Weekly));
        // The present must be the first row; with the 5 packs after it that makes 6.
        Expect(daily is [{ BuyType: ShopBuyType.Free }, ..] && daily.Count >= 6, "TbShopItem", "the page Daily needs a present and 5 packs");
        Expect(weekly.Count >= 5, "TbShopItem", "the page Weekly needs 5 packs");
        foreach (var item in daily.Concat(weekly))
            Expect(item.ShopItems.Count <= 4, item, "only 4 things can be shown");
        // The keys come from the dungeon doors themselves, so a new door with a new kind of key
        // needs a daily or weekly pack that has it.
        foreach (var type in offered.Concat(Tables.TbDungeonEnter.DataList.Select(door => Tables.TbProps.Get(door.KeyPropsId).Type)))
            Expect(daily.Concat(weekly).Any(p => p.ShopItems.Exists(i => TypeOf(i.Id) == type)), "TbShopItem", $"no daily or weekly pack has {type}, which the game offers to whoever lacks it");

        var gems = Page(ShopItemPage.Purchase);
        Expect(gems.Count >= 6, "TbShopItem", "the page Purchase needs 6 packs of gems");
        foreach (var pack in gems)
            Expect(pack.PriceDes.Count >= 3, pack, "PriceDes needs 3 figures");
        Expect(Page(ShopItemPage.StarAsh).Count >= 3, "TbShopItem", "the page StarAsh needs 3 offers");
        Holds(ShopItemPage.Special, PropsType.RemoveAd);
        Holds(ShopItemPage.Pass, PropsType.PremiumPass);
        Holds(ShopItemPage.Pass, PropsType.PremiumPassPlus);

        const int swiftMerge = 30010, weekGift = 90102;
        // These two ids are written into the code, so their rows cannot be renumbered in the table
        // alone.
        foreach (var id in (ReadOnlySpan<int>)[swiftMerge, weekGift])
            Expect(Tables.TbShopItem.GetOrDefault(id) is not null, "TbShopItem", $"the game asks for pack {id}");

        Part(ShopItemPage.SecretShop, 1, atLeast: 3);
        Part(ShopItemPage.SecretShop, 2, atLeast: 1);
        // Exactly four, since the settings take the cards from the 2nd, 3rd and 4th place of this
        // part.
        Part(ShopItemPage.SecretShop, 4, atLeast: 4, atMost: 4);
        // OfType passes over references that are null or of another type.
        foreach (var pack in Tables.TbCommon.Data.ShopGifts.SelectMany(g => g.Items_Ref).OfType<CfgShopItem>())
        {
            // A pack with an unknown Style gets room 0, so it fails as soon as it holds anything.
            // A pack of 4 passes with Style 2 and fails with Style 1.
            var room = Tables.TbShopItemStyle.GetOrDefault(pack.Style)?.Style switch { 1 => 3, 2 => 4, _ => 0 };
            Expect(pack.ShopItems.Count <= room, pack, $"its card has room for {room} things: Style must be 1, a line of 3, or 2, a box of 4");
        }

        foreach (var gift in Part(ShopItemPage.ArenaGift, 0, atLeast: 2))
            Expect(gift.ShopItems.Count <= 2, gift, "only 2 things can be shown");
        foreach (var page in (ReadOnlySpan<ShopItemPage>)[ShopItemPage.ArenaCoin, ShopItemPage.ArenaMedal])
            Part(page, 0, atLeast: 1);
        Part(ShopItemPage.FarmVip, 0, atLeast: 1, atMost: 1);
        var path = Part(ShopItemPage.FarmVip, 1, atLeast: 4);
        Expect(path.Count % 4 == 0, "TbShopItem", "the path of the farm's club winds in rows of two: the page FarmVip needs a multiple of 4");
        // The second figure is the id of the pack that comes before this step; below 1 there is
        // none, and no row is looked up.
        foreach (var step in path)
            Expect(step.PriceDes is [_, var front, ..] && (front < 1 || Tables.TbShopItem.GetOrDefault(front) is not null), step, "PriceDes[1] must be 0 or the pack before it");
        Part(ShopItemPage.FarmDay, 0, atLeast: 1);
        Part(ShopItemPage.FarmWeek, 0, atLeast: 1);
        var top = Tables.TbGuildLevel.DataList[^1].Level;
        // PriceDes[0] is the highest guild level at which the goods are open: with 10 guild
        // levels, a 9 would shut them at level 10.
        foreach (var goods in Part(ShopItemPage.Union, 0, atLeast: 1))
            Expect(goods.PriceDes is [var level, ..] && level >= top, goods, $"would be locked when the guild grows: PriceDes[0] must be {top}");
    }

    IReadOnlyList<CfgShopItem> Page(ShopItemPage page) => Tables.TbShopItem.OfPage(page);

    void Holds(ShopItemPage page, PropsType type) =>
        Expect(Page(page).Any(p => p.ShopItems.Exists(i => TypeOf(i.Id) == type)), "TbShopItem", $"the page {page} has no pack with {type}");

    List<CfgShopItem> Part(ShopItemPage page, int subPage, int atLeast, int atMost = int.MaxValue)
    {
        var rows = Page(page).Where(p => p.SubPage == subPage).ToList();
        // Equal bounds ask for an exact number and drop "at least" from the message; without
        // atMost there is no upper limit.
        Expect(rows.Count >= atLeast && rows.Count <= atMost, "TbShopItem", $"part {subPage} of the page {page} needs {(atMost == atLeast ? "" : "at least ")}{atLeast} rows, it has {rows.Count}");
        return rows;
    }

    void CheckPass()
    {
        var levels = Tables.TbPassCard.DataList;
        ExpectNumbered(levels, level => level.Level);
        // The pattern fails on an empty table, and the rest is tested from the second row on.
        Expect(levels is [{ Exp: 0 }, ..] && levels.Skip(1).All(l => l.Exp > 0), "TbPassCard", "the first level, and no other, must have Exp 0");
        Expect(levels.Count > 0 && TypeOf(levels[0].HighReward.Id) == PropsType.Leader, "TbPassCard", "the first paid reward must be a leader: he is shown when the pass opens");
        foreach (var limit in (ReadOnlySpan<TaskLimitType>)[TaskLimitType.Day, TaskLimitType.Week])
            Expect(Tables.TbPassCardQuest.DataList.Exists(q => q.TaskLimitType == limit), "TbPassCardQuest", $"has no tasks of the {limit}");
        foreach (var quest in Tables.TbPassCardQuest.DataList)
            CheckTitle(quest, quest);
    }

    void CheckPayments()
    {
        Expect(Rises(Tables.TbIapTotal.DataList.Select(t => t.Day)), "TbIapTotal", "the days must rise");
        var (gifts, packs) = (Tables.TbFirstChargeGift.DataList, Page(ShopItemPage.FirstCharge));
        Expect(gifts.Select(g => g.SystemType).SequenceEqual([SystemUnLockType.FirstCharge, SystemUnLockType.AdvCharge, SystemUnLockType.FinalCharge]), "TbFirstChargeGift", "needs the three systems in their order");
        // Gifts and packs are matched by place: the first pack must begin with the Id of the first
        // gift, and so on. Moving a row in one table means moving it in the other.
        Expect(packs.Select(p => p.ShopItems[0].Id).SequenceEqual(gifts.Select(g => g.Id)), "TbFirstChargeGift", "the packs of the page FirstCharge must come in the same order and begin with the item that is the gift's Id");
        // DailyRewards has one entry for each day, and the inner Count is the number of things on
        // that day, so a day without any fails.
        foreach (var gift in gifts)
            Expect(gift.DailyRewards.Count <= 3 && gift.DailyRewards.TrueForAll(d => d.Count is > 0 and <= 3), gift, "only 3 days of 3 things can be shown");
    }
}

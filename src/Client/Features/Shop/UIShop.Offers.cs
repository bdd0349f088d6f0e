namespace Halvost.UI;

// Gifts of the day and the week, gems for money, and what stardust buys.
public sealed partial class UIShop
{
    readonly List<ItemShopDayPackageComps> dayCells = [], weekCells = [];

    void RefGift()
    {
        Comps.mShopPeriodCompsDay.Show(this, ShopLimitType.Day);
        Comps.mShopPeriodCompsWeek.Show(this, ShopLimitType.Week);
        Fill(dayCells, Comps.mTransDay, ShopItemPage.Daily);
        Fill(weekCells, Comps.mTransWeek, ShopItemPage.Weekly);
    }

    static void Fill(List<ItemShopDayPackageComps> cells, Node parent, ShopItemPage page)
    {
        // What belongs to a part of the game that is still closed, or was there only once, has no row.
        var items = TableMgr.Tables.TbShopItem.OfPage(page).Where(item =>
            !SystemUnLockMgr.Inst.CheckSystemIsLocked(ShopSystems.Of(item)) && (item.ShopLimitType != ShopLimitType.Forever || DataMgr.Inst.ShopAllowBuy(item))).ToList();
        while (cells.Count < items.Count) cells.Add(ItemShopDayPackageComps.New(parent));
        for (var i = 0; i < cells.Count; i++)
        {
            cells[i].Root.SetActive(i < items.Count);
            if (i < items.Count) cells[i].Show(items[i]);
        }
    }

    void RefPageDayWeek()
    {
        var packs = TableMgr.Tables.TbShopItem.OfPage(ShopItemPage.Purchase);
        for (var i = 0; i < Comps.mItemShopWeekGemPackageCompsGemItemList.Count; i++) Comps.mItemShopWeekGemPackageCompsGemItemList[i].Show(packs[i], i + 1);
    }

    void RefSpecial()
    {
        var offers = TableMgr.Tables.TbShopItem.OfPage(ShopItemPage.StarAsh);
        Comps.mLVSRectSpecial.Show<ItemShopSpecialStarAshComps>(offers.Count, (cell, i) => cell.Show(offers[i]));
    }

    void RefreshStarAsh() => Comps.mTmpStarAsh.Value = Amounts.Of(PropsType.StarAsh, DataMgr.Inst.GetPropsNum(PropsType.StarAsh));
}

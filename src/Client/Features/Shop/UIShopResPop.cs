namespace Halvost.UI;

/// <summary>
/// Offers the first pack of the day and of the week that hold what the player has run out of. It closes when there is none
/// left.
/// </summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIShopResPop : UIPopup<UIShopResPopComps>
{
    public sealed record Args(CfgProps Wanted) : WindowArgs<UIShopResPop>;

    const float SectionHeight = 200, FrameHeight = 160;

    /// <summary>With the tap for which nothing was left, while the next one is on its way.</summary>
    protected override bool ComesUnasked => true;

    protected override void OnRefresh()
    {
        base.OnRefresh();
        Listen<ShopItemBuySuccessEvent>(_ => Choose());
        Listen<ShopDataChangeEvent>(_ => Choose());
        Choose();
    }

    void Choose()
    {
        var (day, week) = (Find(ShopItemPage.Daily), Find(ShopItemPage.Weekly));
        if (day is null && week is null)
        {
            Close();
            return;
        }
        Show(day, Comps.mTransDay, Comps.mShopPeriodCompsDay, ShopLimitType.Day, Comps.mItemShopDayPackageCompsDay);
        Show(week, Comps.mTransWeek, Comps.mShopPeriodCompsWeek, ShopLimitType.Week, Comps.mItemShopDayPackageCompsWeek);
        Comps.mRectContent.SizeDelta = Comps.mRectContent.SizeDelta with { Y = FrameHeight + SectionHeight * (day is null || week is null ? 1 : 2) };
    }

    CfgShopItem? Find(ShopItemPage page) =>
        TableMgr.Tables.TbShopItem.OfPage(page).FirstOrDefault(item => item.ShopItems.Exists(i => i.Id == Given<Args>()!.Wanted.Id) && DataMgr.Inst.ShopAllowBuy(item));

    void Show(CfgShopItem? item, Node section, ShopPeriodComps time, ShopLimitType period, ItemShopDayPackageComps cell)
    {
        section.SetActive(item is not null);
        if (item is null) return;
        // With the day its counts begin anew, and so do the offers.
        time.Show(this, period, Close);
        cell.Show(item);
    }
}

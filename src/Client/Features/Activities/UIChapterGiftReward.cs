namespace Halvost.UI;

/// <summary>What the pack of a chapter holds.</summary>
[Window(Constants.UIMiddleOrder)]
public sealed class UIChapterGiftReward : UIPopup<UIChapterGiftRewardComps>
{
    public sealed record Args(CfgShopItem Pack) : WindowArgs<UIChapterGiftReward>;

    const int Columns = 5;
    const float Frame = 276, RowHeight = 102;

    protected override void OnRefresh()
    {
        base.OnRefresh();
        var item = Given<Args>()!.Pack;
        this.CloseWhenBought(item);
        Comps.mTmpTitle.Value = item.GetShownName();
        Comps.mTmpDisCount.ShowDiscount(Comps.mImgDisCount, item);
        ShopItemExt.ShowItems(Comps.mRewardPropCompsItemList, item);
        Comps.mShopBuyBtnCompsBuy.Show(item);
        var rows = (Math.Min(item.ShopItems.Count, Comps.mRewardPropCompsItemList.Count) + Columns - 1) / Columns;
        Comps.mRectContent.SizeDelta = Comps.mRectContent.SizeDelta with { Y = Frame + rows * RowHeight };
    }
}

using System.Globalization;
using Cfg;
using Cfg.Purchase;

namespace Halvost.UI;

// Gifts of the day and the week, and what stardust buys.
public sealed partial class UIShop
{
    readonly List<CfgShopItem> offers = [];

    /// <summary>Whatever is free or paid with items. What money buys has its own pages.</summary>
    void ShowOffers(bool fromTop)
    {
        offers.Clear();
        foreach (var page in (ReadOnlySpan<ShopItemPage>)(SelectIndex == GiftPage ? [ShopItemPage.Daily, ShopItemPage.Weekly] : [ShopItemPage.StarAsh]))
            offers.AddRange(TableMgr.Tables.TbShopItem.OfPage(page).Where(item => item.BuyType is ShopBuyType.Free or ShopBuyType.Prop));
        if (fromTop) Comps.mLVSRectOffers.Clear();
        Comps.mLVSRectOffers.Show<ShopOfferComps>(offers.Count, (cell, i) => cell.Show(offers[i]));
    }
}

public sealed partial class ShopOfferComps
{
    const int RenewText = 5022014;

    public void Show(CfgShopItem offer)
    {
        var isOpen = DataMgr.Inst.ShopAllowBuy(offer);
        mTmpTitle.Value = offer.GetShownName();
        mTmpNote.Value = offer.ShopLimitType switch
        {
            ShopLimitType.Day => string.Format(CultureInfo.InvariantCulture, L10nHelper.GetLanguage(RenewText) ?? "", TimeHelper.Seconds2MaxUnit(TimeHelper.GetDayInterval())),
            ShopLimitType.Week => string.Format(CultureInfo.InvariantCulture, L10nHelper.GetLanguage(RenewText) ?? "", TimeHelper.Seconds2MaxUnit(TimeHelper.GetWeekEndInterval())),
            _ => "",
        };
        for (var i = 0; i < mRewardPropCompsItems.Count; i++)
        {
            var cell = mRewardPropCompsItems[i];
            cell.Root.SetActive(i < offer.ShopItems.Count);
            if (i >= offer.ShopItems.Count) continue;
            var item = offer.ShopItems[i];
            cell.SetProp(item.Id, item.Num);
            cell.SetClick(() => UniWindowHelper.ShowResTips(item.Id, cell.Root.WorldPosition));
        }
        SpriteLoadHelper.LoadSprite(mImgGround, isOpen ? offer.BuyType == ShopBuyType.Free ? "kit/row-claimable" : "kit/row" : "kit/row-claimed");
        mBtnBuy.Node.SetActive(isOpen);
        mTransSold.SetActive(!isOpen);
        mBtnBuy.onClick = () => ShopItemExt.HandlerShopItem(offer);
        mRedPointCompsBuy.Hide();
        var price = offer.PropPrice.FirstOrDefault();
        SpriteLoadHelper.LoadSprite(mImgBuy, price is null ? "kit/button-green" : "kit/button-gold");
        mTmpFree.Node.SetActive(price is null);
        mRectPrice.SetActive(price is not null);
        if (price is not null) mTmpPrice.ShowPrice(mImgPrice, price.Id, price.Num);
        else if (isOpen) mRedPointCompsBuy.Show(RedDotType.RedDot);
    }
}

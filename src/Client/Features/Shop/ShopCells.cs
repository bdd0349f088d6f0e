namespace Halvost.UI;

// The cells in which things are sold. Each is filled anew after every purchase, here or elsewhere.

public sealed partial class ShopBuyBtnComps
{
    public void Show(CfgShopItem item)
    {
        var isOpen = DataMgr.Inst.ShopAllowBuy(item);
        mBtnBuy.Node.SetActive(isOpen);
        mTransGray.SetActive(!isOpen);
        mTransTaken.SetActive(item.BuyType is ShopBuyType.Free or ShopBuyType.Ad);
        mTransSold.SetActive(!mTransTaken.ActiveSelf);
        mBtnBuy.onClick = () => ShopItemExt.HandlerShopItem(item);
        SpriteLoadHelper.LoadSprite(mImgBuy, item.BuyType == ShopBuyType.Free ? "kit/button-green" : "kit/button-gold");
        var price = item.BuyType == ShopBuyType.Prop ? item.PropPrice.FirstOrDefault() : null;
        mRectPrice.SetActive(price is not null);
        mTmpText.Node.SetActive(price is null);
        if (price is not null) mTmpPrice.ShowPrice(mImgPrice, price.Id, price.Num);
        else mTmpText.Value = item.BuyType == ShopBuyType.Free ? L10nHelper.Text(TextId.Free) : item.GetSdkPrice();
        if (item.BuyType == ShopBuyType.Free && isOpen) mRedPointCompsBuy.Show(RedDotType.RedDot);
        else mRedPointCompsBuy.Hide();
    }
}

public sealed partial class ItemShopDayPackageComps
{
    public void Show(CfgShopItem item)
    {
        var isOpen = DataMgr.Inst.ShopAllowBuy(item);
        mTmpTitle.Value = item.GetShownName();
        ShopItemExt.ShowItems(mRewardPropCompsItemList, item);
        mTmpDisCount.ShowDiscount(mImgDisCount, item);
        SpriteLoadHelper.LoadSprite(mImgGround, !isOpen ? "kit/row-claimed" : item.BuyType == ShopBuyType.Free ? "kit/row-claimable" : "kit/row");
        mShopBuyBtnCompsBuy.Show(item);
    }
}

public sealed partial class ItemShopWeekGemPackageComps
{
    /// <param name="number">From 1, by the size of the heap.</param>
    public void Show(CfgShopItem item, int number)
    {
        var isNew = DataMgr.Inst.GetShopPurchaseHistoryCnt(item.Id) < 1;
        mTmpTitle.Value = item.GetShownName();
        SpriteLoadHelper.LoadSprite(mImgIcon, $"Assets/Res/Textures/UI/Sub_System_shop/deco_shop_gem_0{number}.png");
        mTmpNum1.Value = "x" + Amounts.Of(PropsType.Gem, item.PriceDes[0]);
        mTransDisCountBg.SetActive(isNew);
        mTmpNum3.Value = "+" + Amounts.Of(PropsType.Gem, item.PriceDes[2]);
        mShopBuyBtnCompsBuy.Show(item);
    }
}

public sealed partial class ItemShopSpecialStarAshComps
{
    const int LimitText = 5022025;

    public void Show(CfgShopItem item)
    {
        var (thing, row) = (item.ShopItems[0], item.ShopItems[0].CfgProps);
        mTmpTitle.Value = L10nHelper.Text(row.Name);
        mTmpDesc.Value = L10nHelper.Text(row.Desc);
        mTmpBuyCnt.Value = item.ShopLimitType == ShopLimitType.Forever
            ? L10nHelper.Text(LimitText, DataMgr.Inst.GetShopBuyCnt(item), item.PurchaseLimit) : "";
        mTmpNum.Value = thing.GetNumStr();
        SpriteLoadHelper.LoadRarityBg(mImgRarity, row.Rarity);
        SpriteLoadHelper.LoadSprite(mImgIcon, row.Icon);
        mBtnTip.onClick = () => UniWindowHelper.ShowResTips(thing.Id, mImgRarity.Node.WorldPosition);
        mShopBuyBtnCompsBuy.Show(item);
    }
}

public sealed partial class SkuHolderComps
{
    /// <summary>What lasts is named, everything else counted.</summary>
    public void RefData(Item item)
    {
        var row = item.CfgProps;
        mTmpskuInfo.Value = row.Type is PropsType.RemoveAd365 or PropsType.RemoveAd or PropsType.AutoBlessing ? L10nHelper.Text(row.Name) : item.GetNumStr();
        SpriteLoadHelper.LoadSprite(mImgsku, row.Icon);
        SpriteLoadHelper.LoadRarityBg(mImgskuBg, row.Rarity);
        mBtnTip.onClick = () => UniWindowHelper.ShowResTips(item.Id, mImgsku.Node.WorldPosition);
    }
}

public sealed partial class ShopPeriodComps
{
    const int DayText = 5000038, WeekText = 5000039;

    /// <summary>Counts down to the end of the day or the week.</summary>
    /// <param name="over">None: it begins again with the next one.</param>
    public void Show(UIWindow window, ShopLimitType period, Action? over = null)
    {
        mTmpTitle.Value = L10nHelper.Text(period == ShopLimitType.Day ? DayText : WeekText);
        var end = period == ShopLimitType.Day ? TimeHelper.Tomorrow : TimeHelper.GetTimeStamp() + TimeHelper.GetWeekEndInterval();
        window.CountDown(mTmpTime, end, left => L10nHelper.Text(TextId.NewIn, TimeHelper.Seconds2Left(left)), over ?? (() => Show(window, period)));
    }
}

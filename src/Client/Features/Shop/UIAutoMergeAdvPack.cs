namespace Halvost.UI;

/// <summary>Offers the card of swift merging for money, and closes once the player owns it.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIAutoMergeAdvPack : UIPopup<UIAutoMergeAdvPackComps>
{
    const int packId = 30010;

    static CfgShopItem Pack => TableMgr.Tables.TbShopItem.Get(packId);

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnBuy.onClick = () => ShopItemExt.HandlerShopItem(Pack);
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        this.CloseWhenBought(Pack);
        // The card is what the window is about; the cells show what comes along.
        ShopItemExt.SetItemShopQualityBoxPropCompsItemList(Comps.mItemPropNumCompsItemsList, Pack.ShopItems.FindAll(i => i.CfgProps.Type != PropsType.AutoMergeAdv));
        Comps.mTmpBuy.Value = Pack.GetSdkPrice();
    }
}

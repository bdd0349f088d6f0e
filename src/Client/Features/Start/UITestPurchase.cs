namespace Halvost.UI;

/// <summary>Asks whether to pretend to pay. Opened with the shop item, if it is known, and who hears the answer.</summary>
[Window(Constants.UITopOrder)]
public sealed class UITestPurchase : UIPopup<UITestPurchaseComps>
{
    public sealed record Args(CfgShopItem? Item, Action<bool>? OnOver) : WindowArgs<UITestPurchase>;

    bool isPaid;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnNo.onClick += CloseAnimated;
        Comps.mBtnYes.onClick += () =>
        {
            isPaid = true;
            CloseAnimated();
        };
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        isPaid = false;
        var item = Given<Args>()!.Item;
        Comps.mTmpName.Value = item?.GetShownName() ?? "";
        Comps.mTmpPrice.Value = item?.GetSdkPrice() ?? "";
        if (item?.ShopItems.FirstOrDefault() is { } first) SpriteLoadHelper.LoadSprite(Comps.mImgItem, first.CfgProps.Icon);
    }

    protected override void OnClose() => Given<Args>()!.OnOver?.Invoke(isPaid);
}

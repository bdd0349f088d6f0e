namespace Halvost.UI;

/// <summary>Offers summons for a video.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIShopGetAd : UIPopup<UIShopGetAdComps>
{
    public sealed record Args(int Panel) : WindowArgs<UIShopGetAd>;

    const string Place = "UIShopGetAd";
    const int NextText = 501012;

    bool isGranted;

    int Panel => Given<Args>()!.Panel;
    Cfg.Output.CfgAdConfig Ad => TableMgr.Tables.TbAdConfig.GetByAdType(UIShop.AdTypes[Panel])!;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnGet.onClick = () =>
        {
            if (DataMgr.Inst.CheckShopRemoveAd()) Grant().Forget();
            else if (SdkMgr.Inst.hasVideo()) SdkMgr.Inst.showVideo(Place);
            else ShowCommonTipsEvent.SendEventMessage(TextId.NoVideo);
        };
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        isGranted = false;
        SpriteLoadHelper.LoadSprite(Comps.mImgPicture, UIShop.Pictures[Panel]);
        Comps.mTmpNum.Value = $"x{Ad.AdRewards[0].RewardNum}";
        Comps.mTmpNext.Value = L10nHelper.Text(NextText, Ad.AdRewards[^1].RewardNum);
        SdkMgr.Inst.AdRewarded += OnAdRewarded;
        AtClose(() => SdkMgr.Inst.AdRewarded -= OnAdRewarded);
    }

    void OnAdRewarded(string place)
    {
        if (place == Place) Grant().Forget();
    }

    async Task Grant()
    {
        if (isGranted) return;
        isGranted = true;
        var (panel, count) = (Panel, Ad.AdRewards[0].RewardNum);
        Close();
        var (error, _) = await ShopService.Inst.RequestShopSummon(ItemShopGreenBtnComps.PropsTypes[panel], count, 2);
        if (error != ErrorCode.None) return;
        DataMgr.Inst.AddAdCount(UIShop.AdTypes[panel], false);
        AdRewardEvent.SendEventMessage(UIShop.AdTypes[panel]);
        await UniWindowHelper.OpenWindowAsync(new UIShopGet.Args(panel, count));
    }
}

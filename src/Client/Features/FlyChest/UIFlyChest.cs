namespace Halvost.UI;

/// <summary>What the winged chest has brought. The first of a day is free, the others come after a video.</summary>
[Window(Constants.UIMiddleTopOrder, fullScreen: true)]
public sealed class UIFlyChest : UIPopup<UIFlyChestComps>, IAdSimulateAction
{
    /// <param name="IsMarket">The chest of the market holds its coins and always asks for a video.</param>
    public sealed record Args(bool IsMarket) : WindowArgs<UIFlyChest>;

    const string Place = "UIFlyChestAd";

    static CfgActivityChest Flying => TableMgr.Tables.TbActivityChest.Flying;
    CfgAdConfig Ad => IsMarket ? TableMgr.Tables.TbAdConfig.GetByAdType(AdType.MarketFlyChest)! : TableMgr.Tables.TbAdConfig.Get(Flying.DropAdList[0]);
    bool IsMarket => Given<Args>() is { IsMarket: true };

    readonly OneAtATime claims = new();

    /// <summary>The window is on its way out: a second tap brings nothing.</summary>
    bool isTaken;

    /// <summary>The cross sends it away.</summary>
    protected override bool ClosesBeside => false;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnClose.onClick = () =>
        {
            DataMgr.Inst.PutOffAd(Ad);
            CloseAnimated();
        };
        Comps.mBtnFree.onClick = () => claims.Run(() => Claim(false));
        Comps.mBtnVideo.onClick = () => Videos.Play(Place, OnAdSimulateComplete);
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        isTaken = false;
        SdkMgr.Inst.AdRewarded += OnAdRewarded;
        AtClose(() => SdkMgr.Inst.AdRewarded -= OnAdRewarded);
        var chest = TableMgr.Tables.TbProps.Get(Flying.DropList[0].DropsId);
        var content = TableMgr.Tables.TbActivityChest.Get(chest.Index).DropList[0];
        var (item, number) = IsMarket ? (TableMgr.Tables.TbProps.Get(PropsType.MarketCoin, 0)!.Id, DataMgr.Inst.GetFlyChestRewards()) : (content.DropsId, content.Num);
        SpriteLoadHelper.LoadOverrideSprite(Comps.mImgChest, chest.Icon);
        Comps.mRewardPropCompsGift.SetProp(item, number);
        Comps.mRewardPropCompsGift.SetClick(() => UniWindowHelper.ShowResTips(item, Comps.mRewardPropCompsGift.Root.WorldPosition));
        Comps.mTmpTip.Value = L10nHelper.Text(Ad.AdText);
        var isFree = !IsMarket && FlyChestService.Inst.Data.Index == 0;
        Comps.mBtnFree.Node.SetActive(isFree);
        Comps.mBtnVideo.Node.SetActive(!isFree);
    }

    void OnAdRewarded(string place)
    {
        if (place == Place) OnAdSimulateComplete();
    }

    public void OnAdSimulateComplete() => claims.Run(() => Claim(true));

    async Task Claim(bool hasSeenVideo)
    {
        if (isTaken) return;
        IReadOnlyCollection<Buf.DeltaProps> gift;
        if (IsMarket) gift = [DataMgr.Inst.TakeMarketFlyChest()];
        else
        {
            var (error, reply) = await FlyChestService.Inst.RequestReceiveChest();
            if (error != Buf.ErrorCode.None) return;
            gift = reply!.DropDatas;
        }
        isTaken = true;
        if (hasSeenVideo)
        {
            AdRewardEvent.SendEventMessage(Ad.AdType);
            DataMgr.Inst.AddAdCount(Ad.Id, false);
        }
        if (!IsOpen) return;
        SounndPlayEvent.SendEventMessage(SoundType.CommonGetReward);
        gift.Handler(Comps.mImgChest.Node);
        CloseAnimated();
    }
}

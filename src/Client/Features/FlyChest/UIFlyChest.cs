using Cfg;
using Cfg.Output;

namespace Halvost.UI;

/// <summary>What the winged chest has brought. The first of a day is free, the others come after a video.</summary>
[Window(Constants.UIMiddleTopOrder, fullScreen: true)]
public sealed class UIFlyChest : UIPopup<UIFlyChestComps>, IAdSimulateAction
{
    const string Place = "UIFlyChestAd";

    static CfgActivityChest Flying => TableMgr.Tables.TbActivityChest.Flying;
    static CfgAdConfig Ad => TableMgr.Tables.TbAdConfig.Get(Flying.DropAdList[0]);

    bool isClaiming;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnClose.onClick = () =>
        {
            DataMgr.Inst.PutOffAd(Ad);
            CloseAnimated();
        };
        Comps.mBtnFree.onClick = () => Claim(false).Forget();
        Comps.mBtnVideo.onClick = () => Videos.Play(Place, OnAdSimulateComplete);
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        SdkMgr.Inst.AdRewarded += OnAdRewarded;
        AtClose(() => SdkMgr.Inst.AdRewarded -= OnAdRewarded);
        var chest = TableMgr.Tables.TbProps.Get(Flying.DropList[0].DropsId);
        var content = TableMgr.Tables.TbActivityChest.Get(chest.Index).DropList[0];
        SpriteLoadHelper.LoadOverrideSprite(Comps.mImgChest, chest.Icon);
        Comps.mRewardPropCompsGift.SetProp(content.DropsId, content.Num);
        Comps.mRewardPropCompsGift.SetClick(() => UniWindowHelper.ShowResTips(content.DropsId, Comps.mRewardPropCompsGift.Root.WorldPosition));
        Comps.mTmpTip.Value = L10nHelper.GetLanguage(Ad.AdText) ?? "";
        var isFree = FlyChestService.Inst.Data.Index == 0;
        Comps.mBtnFree.Node.SetActive(isFree);
        Comps.mBtnVideo.Node.SetActive(!isFree);
    }

    void OnAdRewarded(string place)
    {
        if (place == Place) OnAdSimulateComplete();
    }

    public void OnAdSimulateComplete() => Claim(true).Forget();

    async Task Claim(bool hasSeenVideo)
    {
        if (isClaiming) return;
        isClaiming = true;
        var (error, reply) = await FlyChestService.Inst.RequestReceiveChest();
        isClaiming = false;
        if (error != Buf.ErrorCode.None) return;
        if (hasSeenVideo)
        {
            AdRewardEvent.SendEventMessage(Ad.AdType);
            DataMgr.Inst.AddAdCount(Ad.Id, false);
        }
        if (!IsOpen) return;
        SounndPlayEvent.SendEventMessage(SoundType.CommonGetReward);
        reply!.DropDatas.Handler(Comps.mImgChest.Node);
        CloseAnimated();
    }
}

namespace Halvost.UI;

/// <summary>
/// Offers a reward for watching a video. User data: the <see cref="IAdAction"/> that grants it, the row of its ad, and perhaps
/// a text instead of the row's own. Whether there is a view left is the caller's affair.
/// </summary>
[Window(Constants.UIMiddleTopOrder, fullScreen: true)]
public sealed class UICommAdTip : UIPopup<UICommAdTipComps>, IAdSimulateAction
{
    /// <summary>The placement by which the host names the video again.</summary>
    const string ADPOS_REWARD_KEY = "UICommAdTip";

    const int DefaultText = 501006;

    CfgAdConfig? adConfig;

    /// <summary>None once he has been told: one opening is worth one reward.</summary>
    IAdAction? adAction;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnGet.onClick = () => Videos.Play(ADPOS_REWARD_KEY, Grant);
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        (adAction, adConfig) = (UserData as IAdAction, UserDatas.Length > 1 ? UserDatas[1] as CfgAdConfig : null);
        Comps.mTmpContent.Value = UserDatas is [_, _, string text] ? text : L10nHelper.Text(adConfig is { AdText: > 0 } ? adConfig.AdText : DefaultText);
        SdkMgr.Inst.AdRewarded += OnAdRewarded;
        AtClose(() => SdkMgr.Inst.AdRewarded -= OnAdRewarded);
    }

    void OnAdRewarded(string place)
    {
        if (place == ADPOS_REWARD_KEY) Grant();
    }

    public void OnAdSimulateComplete() => Grant();

    void Grant()
    {
        if (adAction is not { } action || adConfig is not { } ad) return;
        adAction = null;
        AdRewardEvent.SendEventMessage(ad.AdType);
        action.OnAdReward(ad.AdType);
        CloseAnimated();
    }
}

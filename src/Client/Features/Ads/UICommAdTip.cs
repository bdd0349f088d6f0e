namespace Halvost.UI;

/// <summary>Offers a reward for watching a video. Whether there is a view left is the caller's affair.</summary>
[Window(Constants.UIMiddleTopOrder, fullScreen: true)]
public sealed class UICommAdTip : UIPopup<UICommAdTipComps>, IAdSimulateAction
{
    /// <param name="Action">Grants the reward.</param>
    /// <param name="Words">Instead of the row's own.</param>
    public sealed record Args(IAdAction? Action, CfgAdConfig? Ad, string? Words = null) : WindowArgs<UICommAdTip>;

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
        (adAction, adConfig, var words) = Given<Args>()!;
        Comps.mTmpContent.Value = words ?? L10nHelper.Text(adConfig is { AdText: > 0 } ? adConfig.AdText : DefaultText);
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

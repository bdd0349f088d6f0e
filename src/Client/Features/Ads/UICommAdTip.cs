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
        Comps.mTmpContent.Value = words ?? (adConfig is { AdText: > 0 } ad ? L10nHelper.Text(ad.AdText, Amount(ad)) : L10nHelper.Text(DefaultText));
        SdkMgr.Inst.AdRewarded += OnAdRewarded;
        AtClose(() => SdkMgr.Inst.AdRewarded -= OnAdRewarded);
    }

    /// <summary>What its words name: things, or minutes.</summary>
    static int Amount(CfgAdConfig ad) => ad.AdType switch
    {
        AdType.BattleSpeedX2 => (ad.AdTime + DataMgr.Inst.GetAdBuffAdditionTime(ad.AdTime)) / 60,
        AdType.ReSearch => TableMgr.Tables.TbCommon.Data.ReSearchSpeedAd / 60,
        _ => ad.AdRewards is [var first, ..] ? first.RewardNum : 0,
    };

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

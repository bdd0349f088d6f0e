namespace Halvost.UI;

/// <summary>A second share of idle income, for owners of the month card. It leads others to the card.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIOfflineAd : UIPopup<UIOfflineAdComps>, IAdAction
{
    readonly OneAtATime claims = new();
    const int CardTip = 5015005;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnClaim.onClick = OnBtnClaimClicked;
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        var (data, hasCard) = (OfflineService.Inst.Data, DataMgr.Inst.IsBuyMonthCard());
        if (IdleIncome.Of(StageService.Inst.StageData) is { } income)
        {
            Comps.mTmpTime.Value = L10nHelper.Text(TextId.IdleMinutes, income.AdRewardTime / 60);
            Comps.mTmpGem.Value = income.AdGem.ToString(CultureInfo.InvariantCulture);
        }
        Comps.mTmpGold.Value = BigIntegerFormatter.AAFormat(DeltaPropsExt.CovertBigInt(data.ExtaGold));
        OfflineProps.Show(Comps.mRewardPropCompsItemList, data.ExtraProps);
        Comps.mTmpTip.Value = L10nHelper.Text(CardTip);
        Comps.mTmpClaim.Value = L10nHelper.Text(hasCard ? TextId.Claim : TextId.MonthCard);
        Comps.mImgClaim.Sprite = Templates.Sprites?.Invoke(hasCard ? "kit/button-green" : "kit/button-blue");
    }

    void OnBtnClaimClicked()
    {
        if (DataMgr.Inst.IsBuyMonthCard()) claims.Run(Claim);
        else if (UISecretShop.OpenCards())
        {
            Close();
            UniWindowHelper.CloseWindow<UIOffline>();
        }
    }

    public void OnAdReward(AdType adType) => Claim().Forget();

    async Task Claim()
    {
        var (error, reply) = await OfflineService.Inst.RequestReceive(false);
        if (error != Buf.ErrorCode.None) return;
        SounndPlayEvent.SendEventMessage(SoundType.CommonGetReward);
        reply!.DropDatas.Handler(Comps.mTmpGold.Node);
        OfflineReceiveEvent.SendEventMessage(true);
        CloseAnimated();
    }

}

namespace Halvost.UI;

/// <summary>
/// The income of idle hours, as the server has just summed it up. After it owners of the month card are shown their extra
/// share; to others its button tells whose it is.
/// </summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIOffline : UIPopup<UIOfflineComps>
{
    readonly OneAtATime claims = new();
    const int ReadyText = 5015004, PouchText = 5015007;

    bool _isRewardClick;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnClaim.onClick = () => claims.Run(Claim);
        Comps.mBtnExtra.onClick = OpenExtra;
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        Listen<AdRewardEvent>(_ => RefAdBtnStatue());
        Listen<OfflineReceiveEvent>(_ => RefAdBtnStatue());
        Listen<SystemUnLockChange>(_ => RefAdBtnStatue());
        var data = OfflineService.Inst.Data;
        var leader = TableMgr.Tables.TbLeader.Get(DataMgr.Inst.Data.LeaderId);
        TableMgr.Tables.TbUnitStyle.Get(leader.UnitStyleId).SetSpine(Comps.mSpineLeader, TableMgr.Tables.TbLeaderSkin.GetOrDefault(DataMgr.Inst.GetLeaderUsingSkin(leader.Id))?.SkinName,
            onLoaded: () => Comps.mSpineLeader.SetAnimation(0, "sleep", true));
        if (IdleIncome.Of(StageService.Inst.StageData) is { } income)
        {
            Comps.mTmpTime.Value = L10nHelper.Text(TextId.IdleMinutes, IdleIncome.Minutes(income, DataMgr.Inst.GetOfflineTime()));
            Comps.mTmpRate.Value = BigIntegerFormatter.AAFormat(income.GoldPerMinute) + "/m";
            Comps.mTmpGem.Value = IdleIncome.Gems(income, data.NormalProps).ToString(CultureInfo.InvariantCulture);
        }
        Comps.mTmpGold.Value = BigIntegerFormatter.AAFormat(DeltaPropsExt.CovertBigInt(data.NormalGold));
        OfflineProps.Show(Comps.mRewardPropCompsItemList, data.NormalProps);
        // Before the first pouch it tells of it; at the limit there is room again.
        var most = IdleIncome.Of(StageService.Inst.StageData)?.TimeMax ?? int.MaxValue;
        var isFull = DataMgr.Inst.GetOfflineTime() >= most;
        Comps.mTmpHint.Node.SetActive(isFull || data.NormalProps.Count == 0);
        Comps.mTmpHint.Value = isFull ? L10nHelper.Text(TextId.FullAfter, most / 3600) : L10nHelper.Text(PouchText);
        RefAdBtnStatue();
    }

    /// <summary>Ready, or how long it takes.</summary>
    void RefAdBtnStatue()
    {
        Comps.mTmpExtraState.StopCounting();
        var hasCard = DataMgr.Inst.IsBuyMonthCard();
        // Before the shop opens nobody can buy the card.
        Comps.mBtnExtra.Node.SetActive(hasCard || !SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.SecretShop));
        _isRewardClick = !hasCard || OfflineService.Inst.Data.ExtraRecoveryTime <= TimeHelper.GetTimeStamp();
        Comps.mImgExtra.Sprite = Templates.Sprites?.Invoke(_isRewardClick ? "kit/button-blue" : "kit/button-gray");
        if (_isRewardClick)
        {
            Comps.mTmpExtraState.Value = L10nHelper.Text(hasCard ? ReadyText : TextId.MonthCard);
            AdjustEventHelp.Current?.AdjustEvent(AdjustPointType.T2_idlereward_video_ad_imp);
        }
        else this.CountDown(Comps.mTmpExtraState, OfflineService.Inst.Data.ExtraRecoveryTime, TimeHelper.Seconds2ClockTime, RefAdBtnStatue);
    }

    async Task Claim()
    {
        var (error, reply) = await OfflineService.Inst.RequestReceive(true);
        if (error != Buf.ErrorCode.None) return;
        SounndPlayEvent.SendEventMessage(SoundType.CommonGetReward);
        reply!.DropDatas.Handler(Comps.mBtnClaim.Node);
        OfflineReceiveEvent.SendEventMessage(false);
        UniWindowHelper.GetWindow<UIMain>()?.RefOfflineButton();
        if (DataMgr.Inst.IsBuyMonthCard()) OpenExtra();
        CloseAnimated();
    }

    void OpenExtra()
    {
        if (!_isRewardClick) return;
        AdjustEventHelp.Current?.AdjustEvent(AdjustPointType.T2_idlereward_video_ad_click);
        UniWindowHelper.OpenWindowAsync<UIOfflineAd>();
    }
}

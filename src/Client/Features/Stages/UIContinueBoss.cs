namespace Halvost.UI;

/// <summary>
/// The time is up, but little was missing: the player may go on, for gems or a video. Without an answer he has lost, also
/// when something covers the question.
/// </summary>
[Window(Constants.UIMiddleBottomOrder, fullScreen: true)]
public sealed class UIContinueBoss : UIPopup<UIContinueBossComps>, IAdAction
{
    public sealed record Args(bool IsMain, BigInteger HpLeft) : WindowArgs<UIContinueBoss>;

    const int countDownTime = 10;
    const int BossText = 501024, BossTitle = 501025, DungeonText = 501034, DungeonTitle = 501035;

    static CfgShopItem Offer => TableMgr.Tables.TbShopItem.DataList.First(row => row is { Page: ShopItemPage.Unlock, SubPage: (int)SystemUnLockType.ContinueBoss });

    double left;
    bool isPaying, isAnswered;

    /// <summary>He has said yes; the world or a video must confirm it.</summary>
    public bool IsPaying => isPaying || UniWindowHelper.HasWindow<UICommAdTip>();

    bool IsMain => Given<Args>()!.IsMain;
    AdType Video => IsMain ? AdType.ContinueBoss : AdType.DungeonContinue;

    /// <summary>The cross gives the fight up.</summary>
    protected override bool ClosesBeside => false;

    /// <summary>In the middle of a fight, over the merge board.</summary>
    protected override bool ComesUnasked => true;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnClose.onClick = () => Answer(false);
        Comps.mBtnContinue.onClick = () => Pay().Forget();
        Comps.mBtnAd.onClick = () => UniWindowHelper.OpenWindowAsync(new UICommAdTip.Args(this, TableMgr.Tables.TbAdConfig.GetByAdType(Video)));
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        (left, isPaying, isAnswered) = (countDownTime, false, false);
        Comps.mTmpTitle.Value = L10nHelper.Text(IsMain ? BossTitle : DungeonTitle);
        Comps.mTmpDesc.Value = L10nHelper.Text(IsMain ? BossText : DungeonText);
        var price = Offer.PropPrice[0];
        Comps.mTmpContinuePrice.ShowPrice(Comps.mImgContinuePrice, price.Id, price.Num);
        Comps.mBtnAd.Node.SetActive(DataMgr.Inst.GetAd(Video, out _, out _, out _, out _));
        // The battle that asked is over, whoever has ended it.
        Listen<StageStartEvent>(_ => Answer(false));
    }

    protected override void OnUpdate()
    {
        if (isAnswered) return;
        if (!IsPaying) left -= Time.UnscaledDeltaTime;
        Comps.mTmpTime.SetNumber((int)Math.Ceiling(Math.Max(0, left)));
        Comps.mImgCircleTime.FillAmount = (float)Math.Max(0, left / countDownTime);
        if (left <= 0) Answer(false);
    }

    protected override void OnClose() => Tell(false);

    async Task Pay()
    {
        if (isPaying || isAnswered) return;
        var price = Offer.PropPrice[0];
        var item = TableMgr.Tables.TbProps.Get(price.Id);
        if (ShowCommonTipsEvent.CheckPropsNumThenSendTips(item.Type, item.Index, price.Num)) return;
        isPaying = true;
        var result = await ShopService.Inst.RequestShopBuy(Offer.Id, shows: false);
        isPaying = false;
        if (result.Ok) Answer(true);
    }

    public void OnAdReward(AdType adType)
    {
        DataMgr.Inst.AddAdCount(adType, false);
        Answer(true);
    }

    void Answer(bool isContinue)
    {
        if (isAnswered) return;
        Tell(isContinue);
        CloseAnimated();
    }

    void Tell(bool isContinue)
    {
        if (isAnswered) return;
        isAnswered = true;
        BattleContinueBoss.SendEventMessage(isContinue, IsMain, Given<Args>()!.HpLeft);
    }
}

namespace Halvost.UI;

// The research that goes on, and what shortens it.
public sealed partial class UIReSearch
{
    const int RunningText = 552001, FinishText = 5021002, SkipText = 5021009;

    /// <summary>Real time until a refused completion is asked for again.</summary>
    const double Patience = 2;

    long shownSecond;
    double nextTry;
    bool isCompleting;

    void ShowRunning()
    {
        shownSecond = 0;
        Comps.mTransing.SetActive(Store.IsReSearching());
        Comps.mTransvipGray.SetActive(!Store.IsBuyVipCard());
        Comps.mTmpvipNormal.Value = L10nHelper.Text(SkipText, TimeHelper.Seconds2MaxUnit(TableMgr.Tables.TbCommon.Data.ResearchVipSpeedSecond));
        Count();
        if (Store.IsReSearching() && Comps.mBtnseeAd.interactable) AdjustEventHelp.Current?.AdjustEvent(AdjustPointType.T2_completeresearch_video_ad_imp);
    }

    /// <summary>Reads the clock, once a second: the machine may have slept.</summary>
    void Count()
    {
        var now = TimeHelper.GetTimeStamp();
        if (now == shownSecond || !Store.IsReSearching()) return;
        shownSecond = now;
        var left = Math.Max(0, Store.GetReSearchCompleteTime());
        Comps.mTmpingTitle.Value = L10nHelper.Text(RunningText, L10nHelper.Text(TableMgr.Tables.TbReSearch.Get(Store.Data.ReSearchIngId).TitleId)) + new string('.', (int)(now % 4));
        Comps.mTmpingTime.Value = TimeHelper.Seconds2ClockTime(left);
        Comps.mTmpbtngemNum.ShowPrice(PropsType.Gem, ResearchTime.GemPrice(left), Store.GetPropsNum(PropsType.Gem));

        var skipped = TableMgr.Tables.TbCommon.Data.ReSearchSpeedAd;
        Store.GetAd(AdType.ReSearch, out var ad, out var seen, out _, out _);
        var views = Math.Max(0, (ad?.AdTimesLimit ?? 0) - seen);
        Comps.mTmpbtnSeeAd.Value = skipped < left ? L10nHelper.Text(SkipText, TimeHelper.Seconds2MaxUnit(skipped)) : L10nHelper.Text(FinishText);
        Comps.mTmpbtnAdNum.Value = $"({views}/{ad?.AdTimesLimit})";
        Comps.mBtnseeAd.interactable = views > 0;

        var rest = (int)Math.Max(0, Store.Data.ReSearchVipCdTime - now);
        var isResting = Store.IsBuyVipCard() && rest > 0;
        Comps.mTmpvipNormal.Node.SetActive(!isResting);
        Comps.mTmpvipTime.Node.SetActive(isResting);
        Comps.mTmpvipTime.Value = TimeHelper.Seconds2ClockTime(rest);
        if (left < 1) Complete().Forget();
    }

    async Task Complete()
    {
        if (isCompleting || Time.UnscaledNow < nextTry) return;
        (isCompleting, nextTry) = (true, Time.UnscaledNow + Patience);
        try
        {
            var done = Store.Data.ReSearchIngId;
            if (!(await ReSearchService.Inst.RequestReSearchComplete()).Ok) return;
            nextTry = 0;
            SdkEventHelp.Current?.ResearchComplete(done, Store.GetReSearchLevel(done), 0);
            if (IsOpen) _ = UniWindowHelper.OpenWindowAsync(new UIReSearchComplete.Args(done));
        }
        finally { isCompleting = false; }
    }

    async Task SpeedUp(ResearchSpeedUp by)
    {
        if (Store.IsReSearching() && (await ReSearchService.Inst.RequestReSearchSpeedUp((int)by, 0)).Ok) ReSearchSpeedEvent.SendEventMessage();
    }

    void Finish()
    {
        var id = Store.Data.ReSearchIngId;
        ShowConfirmEvent.SpendGems(L10nHelper.Text(FinishText), () => Store.IsReSearching() && Store.Data.ReSearchIngId == id && Store.GetReSearchCompleteTime() is > 0 and var left ? ResearchTime.GemPrice(left) : 0,
            () => SpeedUp(ResearchSpeedUp.Gems).Forget());
    }

    void OnBtnVipClicked()
    {
        if (!Store.IsBuyVipCard())
        {
            if (UISecretShop.OpenCards()) Close();
        }
        else if (Store.Data.ReSearchVipCdTime <= TimeHelper.GetTimeStamp()) SpeedUp(ResearchSpeedUp.VipCard).Forget();
    }

    void OnBtnSeeAdClicked()
    {
        AdjustEventHelp.Current?.AdjustEvent(AdjustPointType.T2_completeresearch_video_ad_click);
        Videos.Watch(this, TableMgr.Tables.TbAdConfig.GetByAdType(AdType.ReSearch)!);
    }

    public void OnAdReward(AdType adType) => SkipByVideo().Forget();

    async Task SkipByVideo()
    {
        if (!Store.IsReSearching() || !(await ReSearchService.Inst.RequestReSearchSpeedUp((int)ResearchSpeedUp.Video, 0)).Ok) return;
        Store.AddAdCount(AdType.ReSearch, false);
        ReSearchSpeedEvent.SendEventMessage();
    }
}

namespace Halvost.UI;

/// <summary>Leads into the events that are open, and tells how long each still lasts.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIActivity : UIPopup<UIActivityComps>
{
    const float Frame = 146;

    /// <param name="End">Its last moment; none for what never ends.</param>
    sealed record Entry(UIButtonSuper Button, RedPointComps Badge, Node Clock, Text Time, SystemUnLockType System, string RedDot, Type Window, Func<long>? End);

    List<Entry> entries = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        entries =
        [
            new(Comps.mBtnGrowUp, Comps.mRedPointCompsGrowUp, Comps.mTransGrowUpTime, Comps.mTmpGrowUpTime, SystemUnLockType.MoxiGrowUp, RedDotMgr.ActivityMoxiGrowUp, typeof(UIActivityGrowUp), null),
            new(Comps.mBtnDiary, Comps.mRedPointCompsDiary, Comps.mTransDiaryTime, Comps.mTmpDiaryTime, SystemUnLockType.Diary7, RedDotMgr.ActivityDiary7, typeof(UIActivityDiary), () => DiaryDays.End(Diary7Service.Inst.Data.StartTime)),
            new(Comps.mBtnMarket, Comps.mRedPointCompsMarket, Comps.mTransMarketTime, Comps.mTmpMarketTime, SystemUnLockType.GameMarket, RedDotMgr.ActivityMarket, typeof(UIGameMarketMain), () => DataMgr.Inst.GetActivityMarketEndTimeStamp()),
            new(Comps.mBtnRecharge, Comps.mRedPointCompsRecharge, Comps.mTransRechargeTime, Comps.mTmpRechargeTime, SystemUnLockType.TotalRecharge, RedDotMgr.ActivityTotalRecharge, typeof(UITotalRechargeRewards), () => DataMgr.Inst.GetActivityTotalRechargeEndTimeStamp()),
        ];
        foreach (var entry in entries) entry.Button.onClick = () => UniWindowHelper.OpenWindowAsync(entry.Window);
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        foreach (var entry in entries) this.BindRedDot(entry.RedDot, entry.Badge);
        Listen<TodayEvent>(_ => Fill());
        Fill();
    }

    void Fill()
    {
        foreach (var entry in entries) Show(entry);
        Fit();
    }

    void Show(Entry entry)
    {
        entry.Time.StopCounting();
        var end = entry.End?.Invoke() ?? long.MaxValue;
        var isOpen = !SystemUnLockMgr.Inst.CheckSystemIsLocked(entry.System) && end > TimeHelper.GetTimeStamp();
        entry.Button.Node.SetActive(isOpen);
        entry.Clock.SetActive(entry.End is not null);
        if (isOpen && entry.End is not null) this.CountDown(entry.Time, end, TimeHelper.Seconds2MaxUnit2, Fill);
    }

    /// <summary>The window is as high as its entries.</summary>
    void Fit() => Comps.mRectContent.SizeDelta = Comps.mRectContent.SizeDelta with { Y = Layout.Now(Comps.mTransEntries).Y + Frame };
}

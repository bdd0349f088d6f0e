namespace Halvost.UI;

/// <summary>Leads into the events that are open, and tells how long each still lasts.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIActivity : UIPopup<UIActivityComps>
{
    const float Frame = 146;

    /// <param name="End">Its last moment; none for what never ends.</param>
    sealed record Entry(Func<UIActivityComps, (UIButtonSuper Button, RedPointComps Badge, Node Clock, Text Time)> Place, SystemUnLockType System, string RedDot, Type Window, Func<long>? End)
    {
        public long LastMoment => End?.Invoke() ?? long.MaxValue;
        public bool IsOpen => !SystemUnLockMgr.Inst.CheckSystemIsLocked(System) && LastMoment > TimeHelper.GetTimeStamp();
    }

    static readonly Entry[] entries =
    [
        new(c => (c.mBtnGrowUp, c.mRedPointCompsGrowUp, c.mTransGrowUpTime, c.mTmpGrowUpTime), SystemUnLockType.MoxiGrowUp, RedDotMgr.ActivityMoxiGrowUp, typeof(UIActivityGrowUp), null),
        new(c => (c.mBtnDiary, c.mRedPointCompsDiary, c.mTransDiaryTime, c.mTmpDiaryTime), SystemUnLockType.Diary7, RedDotMgr.ActivityDiary7, typeof(UIActivityDiary), () => DiaryDays.End(Diary7Service.Inst.Data.StartTime)),
        new(c => (c.mBtnMarket, c.mRedPointCompsMarket, c.mTransMarketTime, c.mTmpMarketTime), SystemUnLockType.GameMarket, RedDotMgr.ActivityMarket, typeof(UIGameMarketMain), () => DataMgr.Inst.GetActivityMarketEndTimeStamp()),
        new(c => (c.mBtnRecharge, c.mRedPointCompsRecharge, c.mTransRechargeTime, c.mTmpRechargeTime), SystemUnLockType.TotalRecharge, RedDotMgr.ActivityTotalRecharge, typeof(UITotalRechargeRewards), () => DataMgr.Inst.GetActivityTotalRechargeEndTimeStamp()),
    ];

    public static bool HasAnything => Array.Exists(entries, entry => entry.IsOpen);

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var entry in entries) entry.Place(Comps).Button.onClick = () => UniWindowHelper.OpenWindowAsync(entry.Window);
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        foreach (var entry in entries) this.BindRedDot(entry.RedDot, entry.Place(Comps).Badge);
        Listen<TodayEvent>(_ => Fill());
        Listen<SystemUnLockChange>(_ => Fill());
        Fill();
    }

    void Fill()
    {
        foreach (var entry in entries) Show(entry);
        Fit();
    }

    void Show(Entry entry)
    {
        var place = entry.Place(Comps);
        place.Time.StopCounting();
        place.Button.Node.SetActive(entry.IsOpen);
        place.Clock.SetActive(entry.End is not null);
        if (entry is { IsOpen: true, End: not null }) this.CountDown(place.Time, entry.LastMoment, TimeHelper.InWords, Fill);
    }

    /// <summary>The window is as high as its entries.</summary>
    void Fit() => Comps.mRectContent.SizeDelta = Comps.mRectContent.SizeDelta with { Y = Layout.Now(Comps.mTransEntries).Y + Frame };
}

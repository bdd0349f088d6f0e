namespace Halvost.UI;

/// <summary>Leads into the events that are open, and tells how long each still lasts.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIActivity : UIPopup<UIActivityComps>
{
    const float Frame = 146;

    /// <param name="Left">Seconds that it still lasts; none for what never ends.</param>
    sealed record Entry(UIButtonSuper Button, RedPointComps Badge, Node Clock, Text Time, SystemUnLockType System, string RedDot, Type Window, Func<long>? Left);

    List<Entry> entries = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        entries =
        [
            new(Comps.mBtnGrowUp, Comps.mRedPointCompsGrowUp, Comps.mTransGrowUpTime, Comps.mTmpGrowUpTime, SystemUnLockType.MoxiGrowUp, RedDotMgr.ActivityMoxiGrowUp, typeof(UIActivityGrowUp), null),
            new(Comps.mBtnDiary, Comps.mRedPointCompsDiary, Comps.mTransDiaryTime, Comps.mTmpDiaryTime, SystemUnLockType.Diary7, RedDotMgr.ActivityDiary7, typeof(UIActivityDiary), () => DataMgr.Inst.GetActivityByDiary7EndTime()),
            new(Comps.mBtnMarket, Comps.mRedPointCompsMarket, Comps.mTransMarketTime, Comps.mTmpMarketTime, SystemUnLockType.GameMarket, RedDotMgr.ActivityMarket, typeof(UIGameMarketMain), () => DataMgr.Inst.GetActivityMarketEndTimeStamp() - TimeHelper.GetTimeStamp()),
            new(Comps.mBtnRecharge, Comps.mRedPointCompsRecharge, Comps.mTransRechargeTime, Comps.mTmpRechargeTime, SystemUnLockType.TotalRecharge, RedDotMgr.ActivityTotalRecharge, typeof(UITotalRechargeRewards), () => DataMgr.Inst.GetActivityTotalRechargeEndTimeStamp() - TimeHelper.GetTimeStamp()),
        ];
        foreach (var entry in entries) entry.Button.onClick = () => UniWindowHelper.OpenWindowAsync(entry.Window);
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        foreach (var entry in entries)
        {
            this.BindRedDot(entry.RedDot, entry.Badge);
            Show(entry);
        }
        Fit();
        AtClose(() =>
        {
            foreach (var entry in entries) Tween.Kill(entry.Time);
        });
    }

    void Show(Entry entry)
    {
        Tween.Kill(entry.Time);
        var left = entry.Left?.Invoke() ?? 0;
        var isOpen = !SystemUnLockMgr.Inst.CheckSystemIsLocked(entry.System) && (entry.Left is null || left >= 1);
        entry.Button.Node.SetActive(isOpen);
        entry.Clock.SetActive(entry.Left is not null);
        if (!isOpen || entry.Left is null) return;
        Tween.Countdown(left, v => entry.Time.Value = TimeHelper.Seconds2MaxUnit2(v)).SetId(entry.Time).OnComplete(() =>
        {
            entry.Button.Node.SetActive(false);
            Fit();
        });
    }

    /// <summary>The window is as high as its entries.</summary>
    void Fit() => Comps.mRectContent.SizeDelta = Comps.mRectContent.SizeDelta with { Y = Layout.Now(Comps.mTransEntries).Y + Frame };
}

namespace Halvost.UI;

/// <summary>Leads to the pass and to the fund, and tells how long the season still is.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIMainGrowExt : UIWindow<UIMainGrowExtComps>
{
    protected override bool IsSeeThrough => true;

    static int SeasonLeft => SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.PassCard) ? 0 : DataMgr.Inst.GetPassCardEndTime();

    public static bool HasAnything => SeasonLeft > 0 || !SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.GrowthFund);

    protected override void OnCreate()
    {
        Comps.mOBtnFullClose.onClick = Comps.mBtnClose.onClick = Close;
        Comps.mBtnFund.onClick = () => UniWindowHelper.TryOpenWindow<UIFund>(SystemUnLockType.GrowthFund);
        Comps.mBtnPassCard.onClick = () =>
        {
            if (UniWindowHelper.TryOpenWindow<UIPassCard>(SystemUnLockType.PassCard)) Close();
        };
    }

    protected override void OnRefresh()
    {
        var systems = SystemUnLockMgr.Inst;
        Comps.mTmpPassCardTitle.Value = systems.GetSystemName(SystemUnLockType.PassCard);
        Comps.mTmpFundTitle.Value = systems.GetSystemName(SystemUnLockType.GrowthFund);
        Listen<TodayEvent>(_ => ShowSeason());
        Listen<SystemUnLockChange>(_ => ShowOpen());
        ShowOpen();
        this.BindRedDot(RedDotMgr.PassCard, Comps.mRedPointCompsPassCardRedPoint);
        this.BindRedDot(RedDotMgr.Fund, Comps.mRedPointCompsFund);
        UniWindowHelper.PlayWindowAnim(true, Comps.mTransroot);
    }

    void ShowOpen()
    {
        Comps.mBtnFund.Node.SetActive(!SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.GrowthFund));
        ShowSeason();
    }

    void ShowSeason()
    {
        Comps.mBtnPassCard.Node.SetActive(SeasonLeft > 0);
        if (SeasonLeft > 0) this.CountDown(Comps.mTmpPassCardTime, TimeHelper.GetTimeStamp() + SeasonLeft, TimeHelper.Seconds2MaxUnit, ShowSeason);
    }
}

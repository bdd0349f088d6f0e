namespace Halvost.UI;

/// <summary>
/// The character page: a row of tabs above a window for each. User data: which one to show, -1 for the last. A tab
/// whose window does not exist yet says so.
/// </summary>
[Window(Constants.UIMiddleOrder)]
public sealed partial class UISlimeTab : UIWindow<UISlimeTabComps>
{
    const int NotOpenTip = 561000;

    sealed record Tab(string Window, int Title, SystemUnLockType Lock, string RedDot);

    static readonly Tab[] tabs =
    [
        new("UISlime", 5000118, SystemUnLockType.None, RedDotMgr.SlimeTabLeader),
        new("UISkills", 1002007, SystemUnLockType.Skill, RedDotMgr.SlimeTabSkill),
        new("UIRelic", 1002028, SystemUnLockType.Relic, RedDotMgr.SlimeTabRelic),
        new("UIMastery", 1002026, SystemUnLockType.MasteryCommon, RedDotMgr.SlimeTabMastery),
        new("UICharacteristic", 1002029, SystemUnLockType.Characteristic, RedDotMgr.Trait),
    ];

    int lastTabUIIndex;
    bool isFirstOpen = true;

    /// <summary>The system that must be open for the page to have anything to show.</summary>
    public static SystemUnLockType FirstLock => tabs.First(tab => UniWindowHelper.FindType(tab.Window) is not null).Lock;

    /// <summary>No badge on the way to a page that does not exist yet.</summary>
    public static void ShutMissingPages()
    {
        if (!RedDotMgr.Exists) return;
        foreach (var tab in tabs) RedDotMgr.Inst.LeadTo(tab.RedDot, tab.Window);
    }

    protected override void OnCreate()
    {
        for (var i = 0; i < tabs.Length; i++)
        {
            var index = i;
            Comps.mCharacterTabCompsTabList[i].mL10nTitle.Id = tabs[i].Title;
            Comps.mCharacterTabCompsTabList[i].mBtnTab.onClick = () => OnClickTab(index);
        }
    }

    protected override void OnRefresh()
    {
        for (var i = 0; i < tabs.Length; i++) this.BindRedDot(tabs[i].RedDot, Comps.mCharacterTabCompsTabList[i].mRedPointCompsRedPoint);
        Listen<SystemUnLockChange>(_ => ShowLocks());
        ShowLocks();
        var index = UserData is int asked && asked >= 0 && asked < tabs.Length ? asked : lastTabUIIndex;
        if (IsClosed(index, out var tip))
        {
            if (UserData is >= 0) ShowCommonTipsEvent.SendEventMessage(tip);
            index = Enumerable.Range(0, tabs.Length).FirstOrDefault(i => !IsClosed(i, out _), -1);
        }
        isFirstOpen = true;
        if (index >= 0) OnClickTab(index);
        isFirstOpen = false;
    }

    protected override void OnClose() => UniWindowHelper.CloseWindow(tabs[lastTabUIIndex].Window);

    /// <summary>A page that has closed by itself would leave nothing but the tabs.</summary>
    public void ShowLeader() => OnClickTab(0);

    static bool IsClosed(int index, out string tip)
    {
        tip = L10nHelper.Text(NotOpenTip);
        return UniWindowHelper.FindType(tabs[index].Window) is null || tabs[index].Lock != SystemUnLockType.None && SystemUnLockMgr.Inst.CheckSystemIsLocked(tabs[index].Lock, out tip);
    }

    void ShowLocks()
    {
        for (var i = 0; i < tabs.Length; i++)
        {
            var (cell, isClosed) = (Comps.mCharacterTabCompsTabList[i], IsClosed(i, out _));
            cell.mTransLock.SetActive(isClosed);
            cell.mTmpTitle.Color = isClosed ? new(0.55f, 0.5f, 0.68f) : Color.White;
        }
    }

    void OnClickTab(int index)
    {
        if (IsClosed(index, out var tip))
        {
            ShowCommonTipsEvent.SendEventMessage(tip);
            return;
        }
        for (var i = 0; i < tabs.Length; i++) Comps.mCharacterTabCompsTabList[i].mTransOn.SetActive(i == index);
        UniWindowHelper.CloseWindow(tabs[lastTabUIIndex].Window);
        lastTabUIIndex = index;
        _ = UniWindowHelper.OpenWindowAsync(tabs[index].Window, isFirstOpen);
    }
}

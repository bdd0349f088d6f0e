namespace Halvost.UI;

/// <summary>The character page: a row of tabs above a window for each.</summary>
[Window(Constants.UIMiddleOrder)]
public sealed partial class UISlimeTab : UIWindow<UISlimeTabComps>
{
    /// <param name="Tab">-1 for the last.</param>
    public sealed record Args(int Tab) : WindowArgs<UISlimeTab>;

    /// <summary>What its pages are opened with.</summary>
    /// <param name="IsFirst">The character page opens with it.</param>
    public sealed record PageArgs(Type Page, bool IsFirst) : WindowArgs(Page);

    public const int Leader = 0, Skills = 1, Relics = 2, Mastery = 3, Traits = 4;

    sealed record Tab(Type Window, int Title, SystemUnLockType Lock, string RedDot);

    static readonly Tab[] tabs =
    [
        new(typeof(UISlime), 5000118, SystemUnLockType.None, RedDotMgr.SlimeTabLeader),
        new(typeof(UISkills), 1002007, SystemUnLockType.Skill, RedDotMgr.SlimeTabSkill),
        new(typeof(UIRelic), 1002028, SystemUnLockType.Relic, RedDotMgr.SlimeTabRelic),
        new(typeof(UIMastery), 1002026, SystemUnLockType.MasteryCommon, RedDotMgr.SlimeTabMastery),
        new(typeof(UICharacteristic), 1002029, SystemUnLockType.Characteristic, RedDotMgr.Trait),
    ];

    int lastTabUIIndex;
    bool isFirstOpen = true;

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
        var index = Given<Args>() is { Tab: >= 0 and var asked } && asked < tabs.Length ? asked : lastTabUIIndex;
        if (IsClosed(index, out var tip))
        {
            if (Given<Args>() is { Tab: >= 0 }) ShowCommonTipsEvent.SendEventMessage(tip);
            index = Enumerable.Range(0, tabs.Length).FirstOrDefault(i => !IsClosed(i, out _), -1);
        }
        isFirstOpen = true;
        if (index >= 0) OnClickTab(index);
        isFirstOpen = false;
    }

    protected override void OnClose() => UniWindowHelper.CloseWindow(tabs[lastTabUIIndex].Window);

    /// <summary>A page that has closed by itself would leave nothing but the tabs.</summary>
    public void ShowLeader() => OnClickTab(Leader);

    static bool IsClosed(int index, out string tip)
    {
        tip = "";
        return tabs[index].Lock != SystemUnLockType.None && SystemUnLockMgr.Inst.CheckSystemIsLocked(tabs[index].Lock, out tip);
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
        _ = UniWindowHelper.OpenWindowAsync(new PageArgs(tabs[index].Window, isFirstOpen));
    }
}

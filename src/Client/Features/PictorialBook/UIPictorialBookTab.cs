namespace Halvost.UI;

/// <summary>
/// The bar of daily tasks, collection and wheel. Each is a popup of its own above the bar, without a mask, and takes the bar
/// along when it closes. User data: which one to show; none for the first that is open.
/// </summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIPictorialBookTab : UIWindow<UIPictorialBookTabComps>
{
    const int NotOpenTip = 561000;

    sealed record Tab(string Window, SystemUnLockType Lock, int Title, string RedDot)
    {
        public bool Exists => UniWindowHelper.FindType(Window) is not null;
        public bool IsOpen => Exists && !SystemUnLockMgr.Inst.CheckSystemIsLocked(Lock);
    }

    static readonly Tab[] tabs =
    [
        new("UITaskDay", SystemUnLockType.DailyQuest, 1002014, RedDotMgr.AssignmentDay),
        new("UIPictorialBook", SystemUnLockType.Atlas, 1002022, RedDotMgr.PictorialBook),
        new("UITurntable", SystemUnLockType.Turntable, 1002021, RedDotMgr.Turntable),
    ];

    int lastTabUIIndex = -1;

    protected override bool IsSeeThrough => true;

    public static bool HasAnything => tabs.Any(tab => tab.IsOpen);

    /// <summary>No badge on the way to a page that does not exist yet.</summary>
    public static void ShutMissingPages()
    {
        if (!RedDotMgr.Exists) return;
        foreach (var tab in tabs) RedDotMgr.Inst.LeadTo(tab.RedDot, tab.Window);
    }

    protected override void OnCreate()
    {
        Comps.mOBtnClose.onClick = Close;
        for (var i = 0; i < tabs.Length; i++)
        {
            var index = i;
            Comps.mCharacterTabCompsTabList[i].mL10nTitle.Id = tabs[i].Title;
            Comps.mCharacterTabCompsTabList[i].mBtnTab.onClick = () => Show(index);
        }
    }

    protected override void OnRefresh()
    {
        for (var i = 0; i < tabs.Length; i++)
        {
            this.BindRedDot(tabs[i].RedDot, Comps.mCharacterTabCompsTabList[i].mRedPointCompsRedPoint);
            Comps.mCharacterTabCompsTabList[i].mTransLock.SetActive(!tabs[i].IsOpen);
        }
        lastTabUIIndex = -1;
        Show(UserData is int asked ? asked : Math.Max(0, Array.FindIndex(tabs, tab => tab.IsOpen)));
    }

    protected override void OnClose() => CloseShown();

    void Show(int index)
    {
        if (index == lastTabUIIndex) return;
        if (SystemUnLockMgr.Inst.CheckSystemIsLocked(tabs[index].Lock, out var tip))
        {
            ShowCommonTipsEvent.SendEventMessage(tip);
            return;
        }
        if (!tabs[index].Exists)
        {
            ShowCommonTipsEvent.SendEventMessage(NotOpenTip);
            return;
        }
        CloseShown();
        lastTabUIIndex = index;
        for (var i = 0; i < tabs.Length; i++) Comps.mCharacterTabCompsTabList[i].mTransOn.SetActive(i == index);
        OpenPage(index).Forget();
    }

    async Task OpenPage(int index)
    {
        (await UniWindowHelper.OpenWindowAsync(tabs[index].Window))?.AtClose(() =>
        {
            if (lastTabUIIndex == index) Close();
        });
    }

    void CloseShown()
    {
        var shown = lastTabUIIndex;
        lastTabUIIndex = -1;
        if (shown >= 0) UniWindowHelper.CloseWindow(tabs[shown].Window);
    }
}

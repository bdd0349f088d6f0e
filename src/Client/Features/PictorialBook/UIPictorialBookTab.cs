namespace Halvost.UI;

/// <summary>
/// The bar of daily tasks, collection and wheel. Each is a popup of its own above the bar, without a mask, and takes the bar
/// along when it closes.
/// </summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIPictorialBookTab : UIWindow<UIPictorialBookTabComps>
{
    public sealed record Args(int Tab) : WindowArgs<UIPictorialBookTab>;

    sealed record Tab(Type Window, SystemUnLockType Lock, int Title, string RedDot)
    {
        public bool IsOpen => !SystemUnLockMgr.Inst.CheckSystemIsLocked(Lock);
    }

    static readonly Tab[] tabs =
    [
        new(typeof(UITaskDay), SystemUnLockType.DailyQuest, 1002014, RedDotMgr.AssignmentDay),
        new(typeof(UIPictorialBook), SystemUnLockType.Atlas, 1002022, RedDotMgr.PictorialBook),
        new(typeof(UITurntable), SystemUnLockType.Turntable, 1002021, RedDotMgr.Turntable),
    ];

    int lastTabUIIndex = -1;

    protected override bool IsSeeThrough => true;

    public static bool HasAnything => tabs.Any(tab => tab.IsOpen);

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
        for (var i = 0; i < tabs.Length; i++) this.BindRedDot(tabs[i].RedDot, Comps.mCharacterTabCompsTabList[i].mRedPointCompsRedPoint);
        Listen<SystemUnLockChange>(_ => ShowLocks());
        ShowLocks();
        lastTabUIIndex = -1;
        Show(Given<Args>()?.Tab ?? Math.Max(0, Array.FindIndex(tabs, tab => tab.IsOpen)));
    }

    protected override void OnClose() => CloseShown();

    void ShowLocks()
    {
        for (var i = 0; i < tabs.Length; i++) Comps.mCharacterTabCompsTabList[i].mTransLock.SetActive(!tabs[i].IsOpen);
    }

    void Show(int index)
    {
        if (index == lastTabUIIndex) return;
        if (SystemUnLockMgr.Inst.CheckSystemIsLocked(tabs[index].Lock, out var tip))
        {
            ShowCommonTipsEvent.SendEventMessage(tip);
            return;
        }
        var hasGrown = lastTabUIIndex >= 0;
        CloseShown();
        lastTabUIIndex = index;
        for (var i = 0; i < tabs.Length; i++) Comps.mCharacterTabCompsTabList[i].mTransOn.SetActive(i == index);
        OpenPage(index, hasGrown).Forget();
    }

    /// <param name="hasGrown">It takes the place of another one, in its full size.</param>
    async Task OpenPage(int index, bool hasGrown)
    {
        if (await UniWindowHelper.OpenWindowAsync(tabs[index].Window) is not { } page) return;
        if (hasGrown && page.Root.FindDeep("Content") is { } content) Tween.Kill(content, complete: true);
        page.AtClose(() =>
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

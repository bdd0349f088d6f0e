namespace Halvost.UI;

/// <summary>
/// The tab bar. A tab opens its window above the home screen; the selected one closes it. While no page covers it, the
/// bar counts as the top window.
/// </summary>
[Window(Constants.UIMiddleBottomOrder)]
public sealed partial class UIMainTab : UIWindow<UIMainTabComps>
{
    public const int Tab_Shop = 0, Tab_Pet = 1, Tab_Slime = 2, Tab_Square = 3, Tab_Stage = 4, Tab_Mine = 5;

    const string Icons = "Assets/Res/Textures/UI/Common/icon_";
    const float Width = 144, SelectedWidth = 164, IconSize = 58, SelectedIconSize = 74;
    const double GrowSeconds = 0.2;

    /// <summary>Lock: what must be open for the tab to open; None for a tab that always does.</summary>
    sealed record Tab(string Icon, int Title, string RedDot, SystemUnLockType Lock, Type Window);

    static readonly Tab[] tabs =
    [
        new("shop", 21011, RedDotMgr.Shop, SystemUnLockType.Shop, typeof(UIShop)),
        new("friend", 21012, RedDotMgr.Pet, SystemUnLockType.Pet, typeof(UIPet)),
        new("character", 21013, RedDotMgr.Leader, SystemUnLockType.None, typeof(UISlimeTab)),
        new("square", 21014, RedDotMgr.Square, SystemUnLockType.Square, typeof(UISquare)),
        new("potal", 21015, RedDotMgr.Stage, SystemUnLockType.Stage, typeof(UIDungeons)),
        new("castle", 21016, RedDotMgr.Mine, SystemUnLockType.Mine, typeof(UIMine)),
    ];

    bool _isAnim;
    int selected = -1;

    /// <summary>In the order of the tab numbers; rewards fly to their icons.</summary>
    public IReadOnlyList<MainTabTogComps> Toggles => Comps.mMainTabTogCompsItem;

    protected override void OnCreate()
    {
        for (var i = 0; i < tabs.Length; i++)
        {
            var (index, tab) = (i, Toggles[i]);
            SpriteLoadHelper.LoadSprite(tab.mImgIcon, $"{Icons}{tabs[i].Icon}.png");
            tab.mL10nTitle.Id = tabs[i].Title;
            tab.mBtnTab.onClick = () => OnOpenTab(index);
            tab.mBtnClose.onClick = () =>
            {
                // The tab lies below the way out.
                tab.mBtnTab.Node.Renew();
                CloseAllTabs();
            };
        }
    }

    protected override void OnRefresh()
    {
        _isAnim = false;
        for (var i = 0; i < tabs.Length; i++)
        {
            this.BindRedDot(tabs[i].RedDot, Toggles[i].mRedPointCompsRedPoint);
            ShowLock(i);
        }
        this.BindRedDot(RedDotMgr.LeaderAd, Toggles[Tab_Slime].mRedPointCompsAdRedPoint);
        if (selected >= 0 && !UniWindowHelper.HasWindow(tabs[selected].Window)) CloseAllTabs();
        // After a long visit to a dungeon the bar is a new one, above the page that has stayed.
        if (selected < 0 && Array.FindIndex(tabs, tab => UniWindowHelper.HasWindow(tab.Window)) is >= 0 and var open) Select(open);
        Listen<SystemUnLockChange>(e => OnSystemUnLockChange(e.SystemUnLockType));
        Listen<OpenMainTabUIEvent>(e =>
        {
            if (e.Index < 0) CloseAllTabs();
            else OnOpenTab(e.Index, e.SubIndex);
        });
    }

    void ShowLock(int index)
    {
        var isLocked = tabs[index].Lock != SystemUnLockType.None && SystemUnLockMgr.Inst.CheckSystemIsLocked(tabs[index].Lock);
        Toggles[index].mTransLock.SetActive(isLocked);
        Toggles[index].mTransBadges.SetActive(!isLocked);
        Toggles[index].mImgIcon.Color = isLocked ? new(0.5f, 0.46f, 0.62f) : Color.White;
    }

    void OnOpenTab(int index, int subIndex = -1)
    {
        if (_isAnim || index >= tabs.Length) return;
        // The hero's second page has a lock of its own.
        var needed = index == Tab_Slime && subIndex == UISlimeTab.Skills ? SystemUnLockType.Skill : tabs[index].Lock;
        if (needed != SystemUnLockType.None && SystemUnLockMgr.Inst.CheckSystemIsLocked(needed, out var tip))
        {
            ShowCommonTipsEvent.SendEventMessage(tip);
            return;
        }
        if (selected != index)
        {
            for (var i = 0; i < tabs.Length; i++)
                if (i != index) Deselect(i);
            Select(index);
        }
        _ = index switch
        {
            Tab_Shop => UniWindowHelper.OpenWindowAsync(new UIShop.Args(subIndex)),
            Tab_Slime => UniWindowHelper.OpenWindowAsync(new UISlimeTab.Args(subIndex)),
            _ => UniWindowHelper.OpenWindowAsync(tabs[index].Window),
        };
    }

    void Select(int index)
    {
        selected = index;
        _isAnim = true;
        var tab = Toggles[index];
        tab.mBtnClose.Node.Renew();
        Comps.mTransbg.LocalScale = new(1);
        tab.mTransSelect.LocalScale = new(1);
        tab.Root.Get<LayoutElement>()!.DoPreferredWidth(SelectedWidth, GrowSeconds).OnComplete(() => _isAnim = false);
        tab.mImgIcon.Node.DoSize(new(SelectedIconSize), GrowSeconds).SetEase(Ease.OutBack);
        tab.mImgIcon.Node.DoAnchorPosY(22, GrowSeconds).SetEase(Ease.OutBack);
    }

    void Deselect(int index)
    {
        var tab = Toggles[index];
        var width = tab.Root.Get<LayoutElement>()!;
        Tween.Kill(width);
        Tween.Kill(tab.mImgIcon.Node);
        tab.mTransSelect.LocalScale = default;
        width.PreferredWidth = Width;
        tab.mImgIcon.Node.SizeDelta = new(IconSize);
        tab.mImgIcon.Node.AnchoredPosition = new(0, 10);
        UniWindowHelper.CloseWindow(tabs[index].Window);
    }

    void CloseAllTabs()
    {
        (selected, _isAnim) = (-1, false);
        Comps.mTransbg.LocalScale = default;
        for (var i = 0; i < tabs.Length; i++) Deselect(i);
    }
}

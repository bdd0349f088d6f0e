/*
 * Plays like somebody who touches whatever catches his eye, or, as a pupil, only what lessons ask
 * for. Each turn Act takes the first thing that applies: answering, following a lesson, going
 * ahead of one, and only then his own play at home or on a page. What he tries is remembered in
 * known, and buttons found there are passed over, so a page runs out of things to try and Leave
 * takes him out. Entries are forgotten only at home, which keeps a page from holding him forever.
 * PlaceOf decides for most touches whether a button can be reached at all.
 */
using Halvost.Tests.Home;

namespace Halvost.Tests.Newcomer;

/// <summary>Taps what shows a badge and spends what he has at once, four touches a second; what a task says he reads now and then.</summary>
sealed partial class Curious(WholeGame game) : Stranger(game)
{
    /// <summary>
    /// In seconds. A touch of 0.15 and a Pause of 0.1 make the Rhythm of 0.25, so four a second.
    /// </summary>
    const double Touch = 0.15, Rhythm = 0.25, ReadsTask = 40, TurnsTo = 25, Forgets = 240, Patience = 20;

    /// <summary>
    /// Touched when a page shows no way out, for pages that close by a touch next to them.
    /// </summary>
    static readonly Vector2 beside = new(360, 200);

    /// <summary>What he has looked at, and when.</summary>
    readonly Dictionary<string, double> known = [];
    /// <summary>
    /// When he last read the task, when he last turned to another slot, and since when he has been
    /// on page.
    /// </summary>
    double readTask, turned, since;
    int turns;
    UIWindow? page;
    /// <summary>
    /// The last button that answered a touch in a hole.
    /// </summary>
    Button? heard;

    /// <summary>Touches in a lesson's hole that reached nothing.</summary>
    public List<string> Lost { get; } = [];

    /// <summary>Pages without a way out.</summary>
    public HashSet<string> Traps { get; } = [];

    public LessonWatch Lessons { get; } = new();

    /// <summary>He does nothing but what lessons ask for.</summary>
    public bool IsPupil { get; init; }

    protected override double Pause => Rhythm - Touch;

    protected override void Act()
    {
        if (Answers() || Follow() || GoesAhead()) return;
        if (IsPupil)
        {
            // GoesAhead needs the main board on top, so a pupil closes whatever page a lesson has
            // left open.
            if (!UniWindowHelper.CheckTopWindowName<UIMainCombine>() && TopWindow is { IsCreated: true } page) Leave(page);
        }
        else if (UniWindowHelper.GetWindow<UINewLevelEquipments>() is { IsOpen: true, IsCreated: true } piece) game.Tap(piece.Comps.mBtnUse.Node);
        else if (UniWindowHelper.CheckTopWindowName<UIMainCombine>()) PlayAtHome();
        // In a dungeon he watches.
        else if (TopWindow is { IsCreated: true } top && !(top is UIDungeons && BattleMgr.Inst.Data.CurStageType != StageType.Main)) LookAround(top);
    }

    protected override void TouchInHole(UIEventPasser hole)
    {
        // Only a real button with clicks let through can tell whether it was reached; other holes
        // are touched without a check.
        if (hole.TargetGameObject?.Get<Button>() is not { } button || hole.DisableType == UIEventPasser.EventType.Click)
        {
            base.TouchInHole(hole);
            return;
        }
        var has = false;
        void Hears() => has = true;
        // Listens just for this one touch, and is taken off after it so that other clicks don't
        // count.
        button.onClick += Hears;
        base.TouchInHole(hole);
        button.onClick -= Hears;
        // What was touched already may be busy with it.
        if (has) heard = button;
        else if (heard != button) Lost.Add($"{button.Node.Name} {FirstMinutesTests.Describe()}");
    }

    /// <summary>
    /// Looks through the layers from the top down and takes the first window found. The resource
    /// bar and the main tab are skipped, or they would be taken for the page itself.
    /// </summary>
    static UIWindow? TopWindow => WindowManager.GetTopWindow(Constants.UIMiddleTopOrder)
        ?? WindowManager.GetTopWindow(Constants.UIMiddleOrder, skip: typeof(UIResBar))
        ?? WindowManager.GetTopWindow(Constants.UIMiddleBottomOrder, skip: typeof(UIMainTab))
        ?? WindowManager.GetTopWindow(Constants.UIBottomOrder);

    /// <summary>What has a badge, what can be taken or paid, and then out.</summary>
    void LookAround(UIWindow top)
    {
        // The time starts anew with each page, so Patience is counted for one page and not for the
        // whole visit.
        if (page != top) (page, since) = (top, Time.UnscaledNow);
        // Badges come before gold and green buttons. Both must be new to him, so each is tried
        // once before he leaves.
        if ((Lit(top) ?? Buttons(top).Find(button => IsInviting(button) && IsNew(button))) is { } next) Try(next);
        else if (top is UIPowerModel { Comps.mTransSliderHandle: var slider }) game.Drag(Field.At(slider), Field.At(slider) + new Vector2(700, 0));
        else Leave(top);
    }

    void Leave(UIWindow top)
    {
        // Repeated from LookAround because a pupil comes here directly.
        if (page != top) (page, since) = (top, Time.UnscaledNow);
        // The main tab is searched too, as the way out may lie there. The touch goes to the free
        // place found and not to the button's middle, which may be covered.
        if (Buttons(top).Concat(Buttons(UniWindowHelper.GetWindow<UIMainTab>())).Where(IsWayOut).Select(button => PlaceOf(button.Node)).FirstOrDefault(place => place is not null) is { } way) game.Tap(way);
        else if (Time.UnscaledNow < since + Patience) game.Tap(beside);
        else
        {
            // After 20 seconds of touching beside it the page counts as a trap, and he is taken
            // home by force so that play can go on.
            Traps.Add(top.GetType().Name);
            UniWindowHelper.BackToMain();
        }
    }

    static bool IsInviting(Button button) => button.Node.Get<Image>()?.Sprite?.Name is "kit/button-gold" or "kit/button-gold-small" or "kit/button-green" or "kit/button-green-small";

    /// <summary>A cross by its sound, if not by its name.</summary>
    static bool IsWayOut(Button button) => button.Node.Name.Contains("close", StringComparison.OrdinalIgnoreCase) ||
        button is UIButtonSuper cross && cross.GetButtonSound(ButtonSoundType.Click)?.UISoundType == nameof(SoundType.CommonClose);

    void PlayAtHome()
    {
        // Forgotten at home, so that the same window gets its full patience when it is opened
        // again.
        page = null;
        if (IsResting()) return;
        // What he looked at more than 240 seconds ago is new to him again.
        foreach (var (what, _) in known.Where(one => Time.UnscaledNow > one.Value + Forgets).ToList()) known.Remove(what);
        var type = Board.SelectingType;
        // One touch a turn, by rank: the task, badges, another slot, the boss, a merge, a locked
        // cell, and a chest last. So he opens chests only when there is no pair to merge, and pays
        // only where the cost is shown in white.
        if (Time.UnscaledNow > readTask + ReadsTask)
        {
            readTask = Time.UnscaledNow;
            game.Tap(Home.Comps.mBtnAssignment.Node);
        }
        else if ((Lit(Home) ?? Lit(UniWindowHelper.GetWindow<UIMainTab>()!) ?? Lit(Board)) is { } lit) Try(lit);
        else if (Time.UnscaledNow > turned + TurnsTo)
        {
            turned = Time.UnscaledNow;
            var slots = Board.Comps.mEquipmentGridCompsEquipmentsList;
            // Goes round the slots in order: with four of them 0, 1, 2, 3 and 0 again.
            game.Tap(slots[turns++ % slots.Count].Root);
        }
        else if (Home.Comps.mBtnBoss is { Node.IsActive: true } boss && IsNew(boss)) Try(boss);
        else if (Pair(type) is var (first, second)) game.Drag(Board.GetIndexGridItem(first).Root, Board.GetIndexGridItem(second).Root);
        else if (Lock(type) is { } cell && cell.mTmpCost.Color == Color.White) game.Tap(cell.Root);
        else if (Board.Comps.mTmpChestCost.Color == Color.White) game.Tap(Board.Comps.mBtnOpen.Node);
    }

    void Try(Button button)
    {
        // Noted before the touch, so a button that does nothing counts as tried too. The name is a
        // path up to the window: a node buy, child 1 of list, which is child 2 of UIShop, becomes
        // UIShop/2list/1buy.
        known[Name(button.Node)] = Time.UnscaledNow;
        game.Tap(button.Node);
    }

    /// <summary>The same when its window is made anew.</summary>
    static string Name(Node node) => node.Parent is { } parent && !node.Name.StartsWith("UI", StringComparison.Ordinal) ? $"{Name(parent)}/{node.SiblingIndex}{node.Name}" : node.Name;

    /// <summary>The first button with a badge that he has not looked at lately.</summary>
    Button? Lit(UIWindow window)
    {
        List<Image> images = [];
        window.Root.GetInChildren(images);
        foreach (var sign in images.Where(image => image.Node.IsActive && image.Sprite?.Name is "kit/dot" or "kit/badge-ad" or "kit/badge-shop" or "kit/row-claimable"))
        {
            List<Button> buttons = [];
            // Climbs from the badge until something above it holds a button, as the badge may be a
            // child of the button or only lie next to it. If that button won't do, the next badge
            // is tried.
            for (var at = sign.Node; buttons.Count == 0 && at is not null; at = at.Parent) at.GetInChildren(buttons);
            if (buttons.Find(button => button.Node.IsActive && IsNew(button)) is { } found) return found;
        }
        return null;
    }

    /// <summary>
    /// No window gives an empty list, so Leave may ask for the main tab when it isn't there.
    /// </summary>
    static List<Button> Buttons(UIWindow? window)
    {
        List<Button> buttons = [];
        window?.Root.GetInChildren(buttons);
        return buttons.FindAll(button => button.Node.IsActive);
    }

    /// <summary>It can be touched, and he has not done so lately.</summary>
    bool IsNew(Button button) => !known.ContainsKey(Name(button.Node)) && PlaceOf(button.Node) is not null;

    /// <summary>Where nothing lies over it.</summary>
    static Vector2? PlaceOf(Node node)
    {
        List<RaycastHit> hits = [];
        // The middle first, then points 5 percent in from each edge, so a button that is partly
        // covered can still be touched.
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(0.5f, 0.5f), (0.5f, 0.05f), (0.5f, 0.95f), (0.05f, 0.5f), (0.95f, 0.5f)])
        {
            var place = Camera.Main!.WorldToScreen(node.LocalToWorld(new(node.Rect.X + node.Rect.Width * x, node.Rect.Y + node.Rect.Height * y)));
            hits.Clear();
            PointerSystem.RaycastAll(place, hits);
            // Only the topmost hit counts. It may be a label or picture inside the node, so its
            // parents are searched; if the node isn't among them, something else lies over this
            // point.
            for (var at = hits.FirstOrDefault().Node; at is not null; at = at.Parent)
                if (at == node) return place;
        }
        // Covered at all five points, which IsNew takes as a button that can't be touched.
        return null;
    }
}

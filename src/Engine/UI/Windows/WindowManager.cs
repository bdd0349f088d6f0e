using System.Reflection;

namespace Halvost.Engine;

/// <summary>
/// The stack of open windows, ordered by layer and inside a layer by opening, and the closed ones that are kept.
/// </summary>
public static class WindowManager
{
    const int DepthStep = 100;

    /// <summary>Cameras can leave out the pages while a battle has the screen; what lies over all is always seen.</summary>
    const int PopupLayer = 10000, PageCameraLayer = 5, PopupCameraLayer = 9;

    static readonly List<UIWindow> stack = [];
    static readonly Dictionary<Type, UIWindow> kept = [];
    static readonly List<Loading> loading = [], finished = [];
    static readonly List<UIWindow> running = [];
    static Node? desktop;
    static int templates, showings;

    sealed record Loading(UIWindow Window, string Path, OpenWindowOperation Operation, WindowArgs UserData);

    /// <summary>The sheet that all windows lie on. Made when first asked for, unless the game has given its own.</summary>
    public static Node Desktop
    {
        get
        {
            if (desktop is { IsDestroyed: false }) return desktop;
            desktop = new Node("Desktop");
            desktop.Add(new Canvas());
            return desktop;
        }
        set => desktop = value;
    }

    /// <summary>Makes the instance of a template; an exception fails the opening.</summary>
    public static Func<string, Node, Node> Load { get; set; } = Templates.Create;

    /// <summary>Open windows, lowest first, those still loading included.</summary>
    public static IReadOnlyList<UIWindow> Stack => stack;

    public static OpenWindowOperation Open(string path, WindowArgs userData)
    {
        var type = userData.Window;
        var operation = new OpenWindowOperation();
        if (Get(type) is { } open)
        {
            stack.Remove(open);
            Push(open);
            SortLayer(open.WindowLayer);
            if (!open.IsPrepared)
            {
                loading.Add(new(open, path, operation, userData));
                return operation;
            }
            Refresh(open, userData);
            ShowUncovered();
            operation.SetResult(open);
            return operation;
        }
        if (kept.Remove(type, out var window))
        {
            window.UserData = userData;
            Push(window);
            window.IsOpen = true;
            SortLayer(window.WindowLayer);
            Enter(window);
            operation.SetResult(window.IsOpen ? window : null);
            return operation;
        }
        var mark = type.GetCustomAttribute<WindowAttribute>() ?? throw new InvalidOperationException($"{type} says no layer: put [Window(layer)] on it");
        window = (UIWindow)Activator.CreateInstance(type)!;
        (window.WindowName, window.WindowLayer, window.FullScreen, window.UserData, window.TemplatePath) = (type.FullName!, mark.WindowLayer, mark.FullScreen, userData, path);
        window.IsOpen = true;
        Push(window);
        loading.Add(new(window, path, operation, userData));
        return operation;
    }

    /// <summary>Another opening of an open window.</summary>
    static void Refresh(UIWindow open, WindowArgs userData)
    {
        open.UserData = userData;
        // The refresh operation subscribes anew.
        open.StopListening();
        Begin(open);
    }

    static void Begin(UIWindow window)
    {
        window.AtClose(window.UserData.OnEnd);
        Guard(window, window.OnRefresh);
    }

    /// <summary>Nothing happens when it is not open.</summary>
    public static void Close(Type type)
    {
        if (Get(type) is not { } window) return;
        stack.Remove(window);
        window.IsOpen = false;
        if (!window.IsPrepared)
        {
            for (var i = loading.Count - 1; i >= 0; i--)
            {
                if (loading[i].Window != window) continue;
                var ended = loading[i];
                loading.RemoveAt(i);
                ended.UserData.OnEnd();
                ended.Operation.TrySetResult(null);
            }
            SortLayer(window.WindowLayer);
            return;
        }
        Guard(window, window.OnClose);
        window.StopListening();
        // The close operation may have opened it again.
        if (!window.IsOpen)
        {
            SlotOf(window).SetActive(false);
            kept[type] = window;
        }
        SortLayer(window.WindowLayer);
        ShowUncovered();
        Events.Post(new WindowClosedEvent(type));
    }

    public static void CloseAll()
    {
        while (stack.Count > 0) Close(stack[^1].GetType());
    }

    /// <summary>The open window; none while it is only kept.</summary>
    public static UIWindow? Get(Type type)
    {
        foreach (var w in stack)
            if (w.GetType() == type) return w;
        return null;
    }

    /// <summary>For data that names windows: the open one of that full name.</summary>
    public static UIWindow? Named(string windowName)
    {
        foreach (var w in stack)
            if (w.WindowName == windowName) return w;
        return null;
    }

    /// <summary>The topmost window of a layer.</summary>
    public static UIWindow? GetTopWindow(int layer, bool fullScreenOnly = false, Type? skip = null)
    {
        for (var i = stack.Count - 1; i >= 0; i--)
            if (stack[i].WindowLayer == layer && (!fullScreenOnly || stack[i].FullScreen) && stack[i].GetType() != skip) return stack[i];
        return null;
    }

    /// <summary>Ends all closed windows; their next opening makes them anew.</summary>
    public static void Purge()
    {
        var ending = kept.Values.ToArray();
        // Who is opened by a destroy operation is a new one.
        kept.Clear();
        foreach (var window in ending)
        {
            Guard(window, window.OnDestroy);
            SlotOf(window).Destroy();
        }
    }

    // ---- the frame ----

    internal static void Run()
    {
        if (templates != Templates.Version) Renew();
        FinishLoading();
        if (stack.Count == 0) return;
        running.AddRange(stack);
        foreach (var window in running)
        {
            if (window is not { IsOpen: true, IsPrepared: true }) continue;
            // Written out: a delegate for each window and frame would be garbage.
            try { window.OnUpdate(); }
            catch (Exception e) { Log.Exception(e, window.WindowName); }
        }
        running.Clear();
    }

    /// <summary>
    /// Also before the picture is drawn, with what buttons have opened since and with what opens along: a page that makes way
    /// for another never leaves a frame to what lies below.
    /// </summary>
    internal static void FinishLoading()
    {
        // Whoever asks again and again for a template that can't be loaded doesn't hold up the frame.
        for (var left = 20; left > 0 && loading.Count > 0; left--)
        {
            var next = loading[0];
            loading.RemoveAt(0);
            Finish(next);
            finished.Add(next);
        }
        // Those who wait for one window to open the next get one a frame.
        foreach (var (window, _, operation, _) in finished.ToArray()) operation.TrySetResult(window.IsOpen ? window : null);
        finished.Clear();
    }

    static void Finish(Loading next)
    {
        var window = next.Window;
        if (!window.IsPrepared)
        {
            try { Place(window, next.Path); }
            catch (Exception e)
            {
                stack.Remove(window);
                window.IsOpen = false;
                SortLayer(window.WindowLayer);
                Log.Exception(e, window.WindowName);
                next.Operation.TrySetException(e);
                return;
            }
            Enter(window);
        }
        // Opened once more while it was loading.
        else if (window.IsOpen) Refresh(window, next.UserData);
    }

    static void Place(UIWindow window, string path)
    {
        // The slot hides and orders the window, so the template's own root stays free for the window's use.
        var slot = new Node(window.GetType().Name, Desktop) { Layer = window.WindowLayer < PopupLayer ? PageCameraLayer : PopupCameraLayer };
        slot.Stretch();
        slot.Add(new SortRoot { SortOrder = window.Depth });
        slot.Add(new CanvasGroup());
        try
        {
            window.Root = Load(path, slot);
            window.IsPrepared = true;
        }
        catch
        {
            slot.Destroy();
            throw;
        }
        // The window is kept when it closes.
        Templates.Drop(path);
    }

    static void Enter(UIWindow window)
    {
        SlotOf(window).SetActive(true);
        Show(window, true, true);
        window.IsVisible = window.IsDrawn = true;
        if (!window.IsCreated)
        {
            window.IsCreated = true;
            Guard(window, window.Bind);
            Guard(window, window.OnCreate);
        }
        if (window.IsOpen) Begin(window);
        if (!window.IsOpen) return;
        SortLayer(window.WindowLayer);
        ShowUncovered();
        Events.Post(new WindowOpenedEvent(window.GetType()));
    }

    /// <summary>A template was saved: what is open is made again in its place, the rest at its next opening.</summary>
    static void Renew()
    {
        templates = Templates.Version;
        Purge();
        foreach (var window in stack.ToArray())
        {
            if (!window.IsPrepared || !window.IsOpen) continue;
            var old = SlotOf(window);
            try { Place(window, window.TemplatePath); }
            catch (Exception e)
            {
                // Half-written text; the next save brings it right.
                Log.Error($"{window.WindowName}: {e.Message}");
                continue;
            }
            Guard(window, window.OnClose);
            window.StopListening();
            Guard(window, window.OnDestroy);
            old.Destroy();
            window.IsCreated = false;
            Enter(window);
        }
    }

    // ---- order and visibility ----

    static void Push(UIWindow window)
    {
        var at = stack.FindLastIndex(w => w.WindowLayer <= window.WindowLayer);
        stack.Insert(at + 1, window);
    }

    static Node SlotOf(UIWindow window) => window.Root.Parent!;

    static void SortLayer(int layer)
    {
        var depth = layer;
        for (var i = 0; i < stack.Count; i++)
        {
            var window = stack[i];
            if (window.WindowLayer != layer) continue;
            var moved = window.Depth != depth;
            window.Depth = depth;
            depth += DepthStep;
            if (!window.IsPrepared) continue;
            SlotOf(window).Get<SortRoot>()!.SortOrder = window.Depth;
            if (moved && window.IsCreated) Guard(window, () => window.OnSortDepth(window.Depth));
        }
    }

    internal static void ShowUncovered()
    {
        var run = ++showings;
        bool covered = false, hidden = false;
        // A visibility operation may open and close windows, which shows the rest as well.
        for (var i = stack.Count - 1; i >= 0 && run == showings; i--)
        {
            var window = stack[i];
            if (!window.IsPrepared) continue;
            if (window.IsDrawn == hidden || window.IsVisible == covered) Show(window, window.IsDrawn = !hidden, !covered);
            if (window.IsVisible == covered)
            {
                window.IsVisible = !covered;
                if (window.IsCreated) Guard(window, () => window.OnSetVisible(window.IsVisible));
            }
            covered |= window.FullScreen;
            hidden |= window.FullScreen && !window.IsSeeThrough;
        }
    }

    static void Show(UIWindow window, bool isDrawn, bool takesTouches)
    {
        var group = SlotOf(window).Get<CanvasGroup>()!;
        group.Alpha = isDrawn ? 1 : 0;
        group.BlocksRaycasts = takesTouches;
    }

    static void Guard(UIWindow window, Action call)
    {
        try { call(); }
        catch (Exception e) { Log.Exception(e, window.WindowName); }
    }

    internal static void Reset()
    {
        stack.Clear();
        kept.Clear();
        loading.Clear();
        finished.Clear();
        desktop = null;
        Load = Templates.Create;
        Templates.Reset();
        templates = Templates.Version;
    }
}

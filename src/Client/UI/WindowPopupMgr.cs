namespace Halvost.UI;

/// <summary>
/// Shows reward popups, offers and the like one after the other, in the order in which they were pushed, and none
/// while the tutorial leads the player.
/// </summary>
public sealed partial class WindowPopupMgr : Singleton<WindowPopupMgr>
{
    readonly Queue<WindowArgs> windowQueue = new();

    /// <summary>Nobody asked for these: they wait until the home screen is free and still, and let the others pass meanwhile.</summary>
    readonly List<(Greeting Rank, Func<WindowArgs?> Window)> offers = [];

    /// <summary>The last one; the next waits until its window has closed.</summary>
    Type? offered;

    readonly EventGroup eventGroup = new();

    /// <summary>Of the head of the queue; it stays there until its window closes.</summary>
    OpenWindowOperation? curWindowOperation;

    /// <summary>False while something else leads the player; the queue asks again when a guide is over.</summary>
    public Func<bool> MayShow { get; set; } = static () => true;

    /// <summary>Nobody is busy with anything. Asked again and again.</summary>
    public Func<bool> MayOffer { get; set; } = static () => true;

    public int Count => windowQueue.Count;

    public override void OnCreate(object? arg)
    {
        eventGroup.AddListener<WindowClosedEvent>(e => OnClosed(e.Window));
        eventGroup.AddListener<GuideOverEvent>(_ => TryPopupWinddow());
    }

    public override void OnDestroy()
    {
        eventGroup.Clear();
        windowQueue.Clear();
        offers.Clear();
    }

    public override void OnUpdate()
    {
        if (offers.Count > 0) TryPopupWinddow();
    }

    public void PushWindow<T>() where T : UIWindow => PushWindow(typeof(T));

    public void PushWindow(WindowArgs window)
    {
        windowQueue.Enqueue(window);
        TryPopupWinddow();
    }

    public void PushOffer(WindowArgs window, Greeting rank) => PushOffer(() => window, rank);

    /// <summary>For what the player did not ask for: it comes once he is back on the home screen and does nothing there.</summary>
    /// <param name="window">Asked when its turn has come; null when nothing is due any more. It waits once, however often it is pushed.</param>
    public void PushOffer(Func<WindowArgs?> window, Greeting rank)
    {
        var place = offers.FindIndex(offer => offer.Rank > rank);
        if (!offers.Contains((rank, window))) offers.Insert(place < 0 ? offers.Count : place, (rank, window));
        TryPopupWinddow();
    }

    public void TryPopupWinddow()
    {
        if (curWindowOperation is not null || !MayShow()) return;
        if (!windowQueue.TryPeek(out var head))
        {
            ShowOffer();
            return;
        }
        // Of each class there is one window: what somebody else shows in it is seen first.
        if (UniWindowHelper.HasWindow(head.Window)) return;
        var operation = curWindowOperation = UniWindowHelper.OpenWindowAsync(head);
        Watch(operation).Forget();
    }

    void ShowOffer()
    {
        if (offered is not null && UniWindowHelper.HasWindow(offered)) return;
        while (MayOffer() && !UniWindowHelper.IsHomeCovered && offers is [var (rank, due), ..] && (rank != Greeting.Sale || MaySell))
        {
            offers.RemoveAt(0);
            if (due() is not { } window) continue;
            // It does not stay in the queue: what the player buys there is shown at once, over it.
            UniWindowHelper.OpenWindowAsync(window);
            offered = window.Window;
            return;
        }
    }

    /// <summary>One that cannot be shown must not hold up the others, nor must a dungeon's level window: what he gets from there is shown at once, over it.</summary>
    async Task Watch(OpenWindowOperation operation)
    {
        UIWindow? window = null;
        // The window manager has logged why.
        try { window = await operation; }
        catch (Exception e) { Log.Info($"A queued window is left out: {e.Message}"); }
        if (window is null or UIDungeonInfo && curWindowOperation == operation) Next();
    }

    void OnClosed(Type type)
    {
        // Somebody else's window of that class leaves one that still waits in its place.
        if (curWindowOperation is { IsDone: true } && windowQueue.TryPeek(out var head) && head.Window == type && !UniWindowHelper.HasWindow(type)) Next();
        else TryPopupWinddow();
    }

    void Next()
    {
        curWindowOperation = null;
        windowQueue.Dequeue();
        TryPopupWinddow();
    }
}

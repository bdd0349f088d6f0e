namespace Halvost.Engine;

/// <summary>Where a window lies among the others, and whether it covers them.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class WindowAttribute(int windowLayer, bool fullScreen = false) : Attribute
{
    public int WindowLayer => windowLayer;
    public bool FullScreen => fullScreen;
}

/// <summary>A window, and nothing for it; by itself, a type is that too.</summary>
public record WindowArgs(Type Window)
{
    public static implicit operator WindowArgs(Type window) => new(window);

    /// <summary>The window has closed, perhaps before anybody has seen it, or shows something else now.</summary>
    protected internal virtual void OnEnd() { }
}

/// <summary>What a window is opened with: <c>record Args(int LeaderId) : WindowArgs&lt;UILeader&gt;</c>, nested in its class.</summary>
public abstract record WindowArgs<T>() : WindowArgs(typeof(T)) where T : UIWindow;

/// <summary>
/// A screen or popup. There is one instance of a class; closed, it is kept for its next opening. What a window
/// subscribes to with <see cref="Listen{T}"/> ends by itself when it closes.
/// </summary>
public abstract class UIWindow
{
    readonly EventGroup listeners = new();
    readonly List<Action> endings = [];

    /// <summary>The class's full name.</summary>
    public string WindowName { get; internal set; } = "";
    internal string TemplatePath { get; set; } = "";
    public int WindowLayer { get; internal set; }
    public bool FullScreen { get; internal set; }

    /// <summary>For a page that lets the player see and touch what lies below it for a while.</summary>
    protected void SetFullScreen(bool fullScreen)
    {
        if (FullScreen == fullScreen) return;
        FullScreen = fullScreen;
        WindowManager.ShowUncovered();
    }

    /// <summary>What the last opening handed over.</summary>
    public WindowArgs UserData { get; internal set; } = null!;

    /// <summary>The same as what it takes; none when it was opened without.</summary>
    protected T? Given<T>() where T : WindowArgs => UserData as T;

    /// <summary>The template's instance; there from the create operation on.</summary>
    public Node Root { get; internal set; } = null!;

    /// <summary>Its template has loaded.</summary>
    public bool IsPrepared { get; internal set; }
    public bool IsCreated { get; internal set; }
    public bool IsOpen { get; internal set; }

    /// <summary>Not covered by a full-screen window.</summary>
    public bool IsVisible { get; internal set; } = true;
    internal bool IsDrawn { get; set; } = true;
    public int Depth { get; internal set; }

    /// <summary>Whether the windows that it covers, which no longer react, can still be seen behind it.</summary>
    protected internal virtual bool IsSeeThrough => false;

    /// <summary>Buttons that end something and are no crosses, for the Escape key. None that pays, answers a question or leaves a fight.</summary>
    public virtual IReadOnlyList<Button> WaysOut => [];

    /// <summary>Once for each instance.</summary>
    protected internal virtual void OnCreate() { }

    /// <summary>At every opening, also of an open window.</summary>
    protected internal virtual void OnRefresh() { }
    protected internal virtual void OnUpdate() { }
    protected internal virtual void OnClose() { }

    /// <summary>When the kept instance is given up.</summary>
    protected internal virtual void OnDestroy() { }
    protected internal virtual void OnSortDepth(int depth) { }
    protected internal virtual void OnSetVisible(bool visible) { }

    /// <summary>Called before <see cref="OnCreate"/>, to bind the holder.</summary>
    internal virtual void Bind() { }

    /// <summary>Hears a message until the window closes.</summary>
    protected void Listen<T>(Action<T> handler) where T : class, IEventMessage => listeners.AddListener(handler);

    /// <summary>Does it once, when the window closes.</summary>
    public void AtClose(Action ending) => endings.Add(ending);

    internal void StopListening()
    {
        listeners.RemoveAllListener();
        foreach (var ending in endings.ToArray())
            try { ending(); }
            catch (Exception e) { Log.Exception(e, WindowName); }
        endings.Clear();
    }

    public void Close() => WindowManager.Close(GetType());
}

/// <summary>A window with the holder of its template.</summary>
public abstract class UIWindow<T> : UIWindow where T : class, IHolder<T>
{
    public T Comps { get; private set; } = null!;

    internal override void Bind() => Comps = T.Bind(Root);
}

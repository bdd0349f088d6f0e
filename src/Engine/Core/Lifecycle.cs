namespace Halvost.Engine;

/// <summary>The game's life as the system sees it. The back end tells of it; tests may too.</summary>
public static class Lifecycle
{
    static volatile bool quitRequested;

    /// <summary>
    /// The window is minimised, closed or the process told to end: save now, there may be no later. The game goes on
    /// meanwhile, and this may come any number of times.
    /// </summary>
    public static event Action? Suspending;

    /// <summary>The window is back after it was minimised.</summary>
    public static event Action? Resumed;

    public static bool QuitRequested => quitRequested;

    /// <summary>Ends the game after the running frame. Callable from every thread.</summary>
    public static void Quit() => quitRequested = true;

    public static void Suspend() => Raise(Suspending);
    public static void Resume() => Raise(Resumed);

    /// <summary>One handler's failure must not cost the others their save.</summary>
    static void Raise(Action? handlers)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try { handler(); }
            catch (Exception e) { Log.Exception(e, "lifecycle"); }
        }
    }

    public static void Reset()
    {
        Suspending = Resumed = null;
        quitRequested = false;
    }
}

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

    static readonly List<Task> lastWork = [];

    public static bool QuitRequested => quitRequested;

    /// <summary>Something that <see cref="Suspending"/> has begun is under way: a game that ends runs on for it, for a short while.</summary>
    public static bool IsSaving => lastWork.RemoveAll(static work => work.IsCompleted) >= 0 && lastWork.Count > 0;

    /// <summary>For handlers of <see cref="Suspending"/> whose saving takes several frames.</summary>
    public static void Await(Task work) => lastWork.Add(work);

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
        lastWork.Clear();
    }
}

namespace Halvost.Engine;

/// <summary>
/// The one thread that runs the game. Its synchronisation context brings <c>async</c> methods back to it:
/// what other threads post runs at the start of the next step.
/// </summary>
public static class MainThread
{
    static readonly Context context = new();
    static readonly Lock gate = new();
    static List<Message> posted = new(64);
    static List<Message> running = new(64);
    static int threadId;

    readonly record struct Message(SendOrPostCallback Call, object? State);

    public static bool IsInstalled => threadId != 0;

    public static bool IsCurrent => Environment.CurrentManagedThreadId == threadId;

    /// <summary>Makes the calling thread the main thread. Cheap when it already is.</summary>
    public static void Install()
    {
        if (SynchronizationContext.Current != context)
            SynchronizationContext.SetSynchronizationContext(context);
        if (threadId == 0)
            TaskScheduler.UnobservedTaskException += Report;
        threadId = Environment.CurrentManagedThreadId;
    }

    /// <summary>Runs the action at the start of the next step, whatever thread calls.</summary>
    public static void Post(Action action) => context.Post(static a => ((Action)a!)(), action);

    /// <summary>Runs the action at once on the main thread, else at the start of the next step.</summary>
    public static void Run(Action action)
    {
        if (IsCurrent)
            action();
        else
            Post(action);
    }

    /// <summary>Runs what was posted before this call; called by the engine's step. Messages posted meanwhile wait for the next one.</summary>
    public static void Update()
    {
        Install();
        lock (gate)
        {
            if (posted.Count == 0)
                return;
            (posted, running) = (running, posted);
        }
        for (var i = 0; i < running.Count; i++)
        {
            try { running[i].Call(running[i].State); }
            catch (Exception e) { Log.Exception(e); }
        }
        running.Clear();
    }

    /// <summary>Drops waiting messages and makes the calling thread the main thread.</summary>
    public static void Reset()
    {
        lock (gate)
            posted.Clear();
        Install();
    }

    // The last net for tasks that were neither awaited nor forgotten: it catches only once the task is collected.
    static void Report(object? sender, UnobservedTaskExceptionEventArgs args)
    {
        args.SetObserved();
        foreach (var error in args.Exception.InnerExceptions)
            Log.Exception(error, "a task that nobody awaits");
    }

    sealed class Context : SynchronizationContext
    {
        public override SynchronizationContext CreateCopy() => this;

        public override void Post(SendOrPostCallback call, object? state)
        {
            lock (gate)
                posted.Add(new(call, state));
        }

        public override void Send(SendOrPostCallback call, object? state)
        {
            if (IsCurrent)
            {
                call(state);
                return;
            }
            using var done = new ManualResetEventSlim();
            Exception? error = null;
            Post(_ =>
            {
                try { call(state); }
                catch (Exception e) { error = e; }
                finally { done.Set(); }
            }, null);
            done.Wait();
            if (error is not null)
                throw new AggregateException(error);
        }
    }
}

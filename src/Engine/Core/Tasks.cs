using System.Threading.Tasks.Sources;

namespace Halvost.Engine;

/// <summary>
/// Waits of the main thread. Each may be awaited once (take <c>AsTask()</c> to keep one), resumes inline inside
/// the step, in the order in which the waits began, and ends with an <see cref="OperationCanceledException"/>
/// in the step after its token was cancelled.
/// </summary>
public static class Tasks
{
    static readonly List<Wait> waits = new(64);
    static readonly List<Wait> due = new(64);
    static readonly Stack<Wait> idle = new(64);
    static List<Wait> frameEnds = new(16);
    static List<Wait> endingFrame = new(16);

    public static ValueTask NextFrame(CancellationToken token = default) => Begin(waits, WaitKind.Frame, 0, null, token);

    /// <summary>After this frame's layout; called from there, after the next frame's.</summary>
    public static ValueTask EndOfFrame(CancellationToken token = default) => Begin(frameEnds, WaitKind.Frame, 0, null, token);

    /// <summary>Scaled seconds; at least one frame.</summary>
    public static ValueTask Delay(double seconds, CancellationToken token = default) =>
        Begin(waits, WaitKind.Scaled, Time.Now + seconds, null, token);

    /// <summary>Seconds whatever the time scale; at least one frame.</summary>
    public static ValueTask DelayUnscaled(double seconds, CancellationToken token = default) =>
        Begin(waits, WaitKind.Unscaled, Time.UnscaledNow + seconds, null, token);

    /// <summary>Tests at once and then once a frame.</summary>
    public static ValueTask WaitUntil(Func<bool> condition, CancellationToken token = default) =>
        condition() ? ValueTask.CompletedTask : Begin(waits, WaitKind.Condition, 0, condition, token);

    /// <summary>Index of the first that ends, however it ends; await that one for its result or exception.</summary>
    public static async Task<int> Any(params Task[] tasks)
    {
        var first = await Task.WhenAny(tasks);
        return Array.IndexOf(tasks, first);
    }

    public static Task<int> Any(ValueTask first, ValueTask second) => Any(first.AsTask(), second.AsTask());

    /// <summary>Begins work on another thread that may never be asked for: only who awaits it hears of its failure.</summary>
    public static Task<T> Ahead<T>(Func<T> work)
    {
        var task = Task.Run(work);
        task.ContinueWith(static t => _ = t.Exception, CancellationToken.None,
            TaskContinuationOptions.OnlyOnFaulted | TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);
        return task;
    }

    /// <summary>Lets the task run by itself: its exception reaches the log, cancellation is silent.</summary>
    public static void Forget(this Task task)
    {
        if (task.IsCompletedSuccessfully || task.IsCanceled)
            return;
        if (task.IsFaulted)
            Report(task);
        else
            task.ContinueWith(Report, CancellationToken.None,
                TaskContinuationOptions.OnlyOnFaulted | TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);
    }

    public static void Forget(this ValueTask task)
    {
        if (task.IsCompletedSuccessfully)
            task.GetAwaiter().GetResult();
        else
            task.AsTask().Forget();
    }

    /// <summary>Resumes waits that are due; called by the engine's step after posted messages.</summary>
    public static void Update()
    {
        var count = waits.Count;
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            var wait = waits[i];
            if (wait.IsDue())
                due.Add(wait);
            else
                waits[kept++] = wait;
        }
        // Conditions may have begun waits of their own behind the ones looked at.
        if (kept < count)
            waits.RemoveRange(kept, count - kept);
        Resume(due);
    }

    /// <summary>Resumes who awaits <see cref="EndOfFrame"/>; called by the engine's step after layout.</summary>
    public static void FinishFrame()
    {
        if (frameEnds.Count == 0)
            return;
        (frameEnds, endingFrame) = (endingFrame, frameEnds);
        Resume(endingFrame);
    }

    /// <summary>Drops all waits; what awaited them never goes on.</summary>
    public static void Reset()
    {
        waits.Clear();
        due.Clear();
        frameEnds.Clear();
        endingFrame.Clear();
    }

    static void Resume(List<Wait> list)
    {
        for (var i = 0; i < list.Count; i++)
        {
            try { list[i].Complete(); }
            catch (Exception e) { Log.Exception(e); }
        }
        list.Clear();
    }

    static ValueTask Begin(List<Wait> list, WaitKind kind, double until, Func<bool>? condition, CancellationToken token)
    {
        if (!idle.TryPop(out var wait))
            wait = new();
        list.Add(wait);
        return wait.Begin(kind, until, condition, token);
    }

    static void Report(Task task)
    {
        foreach (var error in task.Exception!.InnerExceptions)
            Log.Exception(error);
    }

    enum WaitKind { Frame, Scaled, Unscaled, Condition }

    sealed class Wait : IValueTaskSource
    {
        ManualResetValueTaskSourceCore<bool> core;
        WaitKind kind;
        long frame;
        double until;
        Func<bool>? condition;
        CancellationToken token;
        Exception? error;

        public ValueTask Begin(WaitKind newKind, double newUntil, Func<bool>? newCondition, CancellationToken newToken)
        {
            (kind, until, condition, token, frame) = (newKind, newUntil, newCondition, newToken, Time.Frame);
            return new(this, core.Version);
        }

        public bool IsDue()
        {
            if (token.IsCancellationRequested)
                return true;
            if (Time.Frame <= frame)
                return false;
            // Half a step of tolerance: sums of 1/60 fall short of whole seconds.
            switch (kind)
            {
                case WaitKind.Scaled: return Time.Now + Time.DeltaTime / 2 > until;
                case WaitKind.Unscaled: return Time.UnscaledNow + Time.UnscaledDeltaTime / 2 > until;
                case WaitKind.Condition:
                    try { return condition!(); }
                    catch (Exception e)
                    {
                        error = e;
                        return true;
                    }
                default: return true;
            }
        }

        public void Complete()
        {
            if (error is null && token.IsCancellationRequested)
                error = new OperationCanceledException(token);
            if (error is null)
                core.SetResult(true);
            else
                core.SetException(error);
        }

        public ValueTaskSourceStatus GetStatus(short version) => core.GetStatus(version);

        // Without the scheduling flag the continuation runs inside Complete, not through the context's queue.
        public void OnCompleted(Action<object?> continuation, object? state, short version, ValueTaskSourceOnCompletedFlags flags) =>
            core.OnCompleted(continuation, state, version, flags & ~ValueTaskSourceOnCompletedFlags.UseSchedulingContext);

        public void GetResult(short version)
        {
            try { core.GetResult(version); }
            finally
            {
                core.Reset();
                (condition, token, error) = (null, default, null);
                idle.Push(this);
            }
        }
    }
}

using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;

namespace Halvost.Engine;

/// <summary>
/// A result that somebody awaits. Completing it resumes its awaiters inline, in the order in which they began
/// to wait, before the completing code's next line. Main thread only; may be awaited often.
/// </summary>
public class Completion<T>
{
    T result = default!;
    ExceptionDispatchInfo? error;
    Action? first;
    List<Action>? others;

    public bool IsDone { get; private set; }

    public void SetResult(T value)
    {
        if (!TrySetResult(value))
            throw new InvalidOperationException("The completion has its result already.");
    }

    public bool TrySetResult(T value)
    {
        if (IsDone)
            return false;
        result = value;
        Finish();
        return true;
    }

    public bool TrySetException(Exception exception)
    {
        if (IsDone)
            return false;
        error = ExceptionDispatchInfo.Capture(exception);
        Finish();
        return true;
    }

    public bool TrySetCanceled() => !IsDone && TrySetException(new OperationCanceledException());

    /// <summary>Ends with true when this completion does, or with false after so many scaled seconds.</summary>
    public Completion<bool> Within(double seconds)
    {
        var race = new Completion<bool>();
        if (IsDone)
        {
            race.SetResult(true);
            return race;
        }
        Add(() => race.TrySetResult(true));
        var delay = Tasks.Delay(seconds).GetAwaiter();
        delay.UnsafeOnCompleted(() =>
        {
            delay.GetResult();
            race.TrySetResult(false);
        });
        return race;
    }

    public async Task<T> AsTask() => await this;

    public Awaiter GetAwaiter() => new(this);

    void Add(Action continuation)
    {
        if (IsDone)
            continuation();
        else if (first is null)
            first = continuation;
        else
            (others ??= []).Add(continuation);
    }

    void Finish()
    {
        IsDone = true;
        var (one, more) = (first, others);
        (first, others) = (null, null);
        if (one is not null)
            Run(one);
        if (more is not null)
        {
            foreach (var next in more)
                Run(next);
        }
    }

    static void Run(Action continuation)
    {
        try { continuation(); }
        catch (Exception e) { Log.Exception(e); }
    }

    public readonly struct Awaiter(Completion<T> source) : ICriticalNotifyCompletion
    {
        public bool IsCompleted => source.IsDone;

        public T GetResult()
        {
            if (!source.IsDone)
                throw new InvalidOperationException("Await the completion: blocking on it would freeze the game.");
            source.error?.Throw();
            return source.result;
        }

        public void OnCompleted(Action continuation) => source.Add(continuation);
        public void UnsafeOnCompleted(Action continuation) => source.Add(continuation);
    }
}

/// <summary>A completion without a value.</summary>
public sealed class Completion : Completion<bool>
{
    public void SetResult() => SetResult(true);
    public bool TrySetResult() => TrySetResult(true);
}

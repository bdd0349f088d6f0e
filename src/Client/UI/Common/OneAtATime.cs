namespace Halvost.UI;

/// <summary>A request of a window at a time: a hasty second tap does nothing, instead of being refused by the server.</summary>
public sealed class OneAtATime
{
    bool isRunning;

    public void Run(Func<Task> work) => Begin(work).Forget();

    async Task Begin(Func<Task> work)
    {
        if (isRunning) return;
        isRunning = true;
        try { await work(); }
        finally { isRunning = false; }
    }
}

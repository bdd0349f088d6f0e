namespace Halvost.UI;

/// <summary>A request of a window at a time: a hasty second tap does nothing, instead of being refused by the server.</summary>
public sealed class OneAtATime
{
    /// <summary>Seconds for what is new after each tap, and paid again: longer than between the two taps of a double click.</summary>
    public const double Rest = 0.5;

    bool isRunning;
    double awake;

    /// <param name="rest">For so long after it, nothing runs that rests. The world answers faster than a finger taps twice.</param>
    public void Run(Func<Task> work, double rest = 0) => Begin(work, rest).Forget();

    async Task Begin(Func<Task> work, double rest)
    {
        if (isRunning || rest > 0 && Time.UnscaledNow < awake) return;
        isRunning = true;
        try { await work(); }
        finally
        {
            isRunning = false;
            if (rest > 0) awake = Time.UnscaledNow + rest;
        }
    }
}

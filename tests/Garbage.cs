namespace Halvost.Tests;

static class Garbage
{
    /// <summary>
    /// What the action allocates once its code has been compiled to its best, which happens in the background while it
    /// runs: code that is not there yet makes garbage of its own. Real garbage comes every time.
    /// </summary>
    /// <param name="between">Keeps alive what the action alone would let die; not counted.</param>
    public static long Of(Action action, Action? between = null)
    {
        var least = long.MaxValue;
        for (var round = 0; round < 40 && least > 0; round++)
        {
            // The compiler takes its time on a busy machine: four seconds in all.
            if (round > 0) Thread.Sleep(TimeSpan.FromMilliseconds(5 * round));
            between?.Invoke();
            var before = GC.GetAllocatedBytesForCurrentThread();
            action();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}

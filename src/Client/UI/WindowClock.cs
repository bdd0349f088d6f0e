namespace Halvost.UI;

/// <summary>Times on a window.</summary>
public static class WindowClock
{
    const int counting = 1;

    /// <summary>
    /// Counts a label down to a moment of the server's clock, in place of what it counted before, until the window closes.
    /// It is right after a sleep of the machine, too.
    /// </summary>
    /// <param name="over">When the moment has come.</param>
    public static void CountDown(this UIWindow window, Text label, long moment, Func<long, string> words, Action? over = null)
    {
        if (!label.StopCounting()) window.AtClose(() => label.StopCounting());
        TimeHelper.CountTo(moment, left => label.Value = words(left)).SetId(label, counting).OnComplete(over);
    }

    public static bool StopCounting(this Text label) => Tween.Kill(label, counting) > 0;
}

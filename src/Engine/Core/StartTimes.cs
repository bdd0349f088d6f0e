using System.Diagnostics;

namespace Halvost.Engine;

/// <summary>When each stage of the start was over, in milliseconds since the process began. Callable from every thread.</summary>
public static class StartTimes
{
    static readonly List<(string Stage, double At)> marks = new(32);
    static readonly long origin = Stopwatch.GetTimestamp();
    static double before = double.NaN;

    /// <summary>Hears each mark. Without it a mark costs next to nothing.</summary>
    public static Action<string, double>? Listener { get; set; }

    /// <summary>Only the first mark of a stage counts.</summary>
    public static void Mark(string stage)
    {
        if (Listener is null) return;
        double at;
        lock (marks)
        {
            if (marks.Exists(m => m.Stage == stage)) return;
            // The system's own record of the start is rough, so it is read once.
            if (double.IsNaN(before))
            {
                using var process = Process.GetCurrentProcess();
                before = (DateTime.UtcNow - process.StartTime.ToUniversalTime()).TotalMilliseconds - Stopwatch.GetElapsedTime(origin).TotalMilliseconds;
            }
            at = before + Stopwatch.GetElapsedTime(origin).TotalMilliseconds;
            marks.Add((stage, at));
        }
        Listener(stage, at);
    }
}

using Halvost.Rules;

namespace Halvost.Server;

/// <summary>
/// The world's time: the machine's, or a test's, moved by an offset that a tester may change to play a week in minutes.
/// </summary>
public sealed class WorldClock(Func<DateTime>? utcNow = null)
{
    readonly Func<DateTime> source = utcNow ?? (() => DateTime.UtcNow);

    public TimeSpan Offset { get; set; }

    public DateTime Utc => source() + Offset;

    /// <summary>Unix seconds.</summary>
    public long Now => (long)(Utc - DateTime.UnixEpoch).TotalSeconds;

    /// <summary>Number of the running day.</summary>
    public int Day => (int)GameCalendar.DayNumber(Now);
}

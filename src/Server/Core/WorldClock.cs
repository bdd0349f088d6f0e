namespace Halvost.Server;

/// <summary>
/// The world's time: the machine's, or a test's, moved by an offset that a tester may change to play a week in minutes.
/// Days begin at midnight of UTC+8, for everyone.
/// </summary>
public sealed class WorldClock(Func<DateTime>? utcNow = null)
{
    static readonly TimeSpan zone = TimeSpan.FromHours(8);
    readonly Func<DateTime> source = utcNow ?? (() => DateTime.UtcNow);

    public TimeSpan Offset { get; set; }

    public DateTime Utc => source() + Offset;

    /// <summary>Unix seconds.</summary>
    public long Now => (long)(Utc - DateTime.UnixEpoch).TotalSeconds;

    /// <summary>Number of the running day.</summary>
    public int Day => DayOf(Now);

    public static int DayOf(long unixSeconds) => (int)((unixSeconds + (long)zone.TotalSeconds) / 86400);

    /// <summary>Weeks begin on Monday.</summary>
    public static int WeekOf(int day) => (day + 3) / 7;

    /// <summary>When a day begins, in Unix seconds.</summary>
    public static long StartOf(int day) => day * 86400L - (long)zone.TotalSeconds;
}

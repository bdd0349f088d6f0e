using System.Diagnostics;

namespace Halvost.Server;

/// <summary>
/// The world's time: the machine's, or a test's, moved by an offset that a tester may change to play a week in minutes.
/// </summary>
/// <param name="uptime">Seconds that the game's clock has counted. Who gives a time of his own gives this too, or jumps go unseen.</param>
/// <param name="isJudged">Whether a time that can't be right is told.</param>
public sealed class WorldClock(Func<DateTime>? utcNow = null, Func<double>? uptime = null, bool isJudged = true)
{
    // Seconds. Small corrections of a clock are nobody's business.
    const double jump = 5;

    // On that day came the runtime that the game needs.
    static readonly DateTime earliest = new(2025, 11, 11, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>Messages carry moments as 32 bits, which end a year later; what somebody buys may last so long.</summary>
    public static readonly DateTime Latest = new(2037, 1, 19, 0, 0, 0, DateTimeKind.Utc);

    readonly Func<DateTime> source = utcNow ?? (() => DateTime.UtcNow);
    readonly Func<double>? uptime = uptime ?? (utcNow is null ? () => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency : null);
    double? ahead;

    public TimeSpan Offset { get; set; }

    public DateTime Utc => source() + Offset;

    /// <summary>Unix seconds.</summary>
    public long Now => (long)(Utc - DateTime.UnixEpoch).TotalSeconds;

    /// <summary>Number of the running day.</summary>
    public int Day => (int)GameCalendar.DayNumber(Now);

    public bool IsJudged => isJudged;

    /// <summary>The machine's clock, in Unix seconds.</summary>
    public long Machine => (long)(source() - DateTime.UnixEpoch).TotalSeconds;

    /// <summary>The machine's clock is wrong: nothing may be saved by it. Every thread may ask.</summary>
    public bool IsImpossible => isJudged && source() is var time && (time < earliest || time >= Latest);

    /// <summary>The machine's clock reads more than a day earlier than at the last save: one of them was wrong.</summary>
    /// <param name="lastSaved">By the same clock; 0 for never.</param>
    public bool IsBehind(long lastSaved) => isJudged && Machine < lastSaved - GameCalendar.Day;

    /// <summary>Since the last call the machine's clock was set, or the uptime stood still in a sleep: the game's, which counts the uptime, is wrong now.</summary>
    public bool HasJumped()
    {
        if (uptime is null) return false;
        var (before, now) = (ahead, (source() - DateTime.UnixEpoch).TotalSeconds - uptime());
        ahead = now;
        return before is { } last && Math.Abs(now - last) > jump;
    }
}

namespace Halvost.Rules;

/// <summary>
/// Days, weeks and months of the game, the same for client and server: counted at UTC+8 whatever the zone of the
/// device or the machine. Times are Unix seconds.
/// </summary>
public static class GameCalendar
{
    public const long Day = 86400;
    public const long Week = 7 * Day;

    const long offset = 8 * 3600;

    // The first Monday after 1970-01-01 was day 4.
    const long daysBeforeMonday = 4;

    /// <summary>Number of the day since 1970-01-01; grows by one at each 00:00.</summary>
    public static long DayNumber(long time) => FloorDiv(time + offset, Day);

    /// <summary>Number of the week from Monday to Sunday.</summary>
    public static long WeekNumber(long time) => FloorDiv(DayNumber(time) - daysBeforeMonday, 7);

    /// <summary>Months since year 0.</summary>
    public static int MonthNumber(long time)
    {
        var date = WallClock(time);
        return date.Year * 12 + date.Month - 1;
    }

    public static bool IsSameDay(long a, long b) => DayNumber(a) == DayNumber(b);
    public static bool IsSameWeek(long a, long b) => WeekNumber(a) == WeekNumber(b);
    public static bool IsSameMonth(long a, long b) => MonthNumber(a) == MonthNumber(b);

    /// <summary>The day's 00:00; key of counts that are kept by day.</summary>
    public static long DayStart(long time) => DayNumber(time) * Day - offset;

    /// <summary>Monday, 00:00.</summary>
    public static long WeekStart(long time) => (WeekNumber(time) * 7 + daysBeforeMonday) * Day - offset;

    /// <summary>From 1 on Monday to 7 on Sunday.</summary>
    public static int DayOfWeek(long time) => (int)(DayNumber(time) - daysBeforeMonday - WeekNumber(time) * 7) + 1;

    public static int DaysInMonth(long time)
    {
        var date = WallClock(time);
        return DateTime.DaysInMonth(date.Year, date.Month);
    }

    /// <summary>The date and time of day at UTC+8, without a zone attached.</summary>
    public static DateTime WallClock(long time) =>
        new(DateTime.UnixEpoch.Ticks + (time + offset) * TimeSpan.TicksPerSecond, DateTimeKind.Unspecified);

    /// <summary>The reverse of <see cref="WallClock"/>.</summary>
    public static long FromWallClock(DateTime date) => FloorDiv(date.Ticks - DateTime.UnixEpoch.Ticks, TimeSpan.TicksPerSecond) - offset;

    static long FloorDiv(long a, long b) => a >= 0 ? a / b : -1 - (-1 - a) / b;
}

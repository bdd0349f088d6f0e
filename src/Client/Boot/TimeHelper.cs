namespace Halvost.Game;

/// <summary>The server's clock and calendar. Names with "Cn" work on the wall clock at UTC+8.</summary>
public static class TimeHelper
{
    /// <summary>Unix seconds of the server's clock; of the device's before the first login.</summary>
    public static long GetTimeStamp()
    {
        if (!TimeMgr.Exists)
            return new DateTimeOffset(Platform.Clock.UtcNow).ToUnixTimeSeconds();
        var server = TimeMgr.Inst.ServerTimeStamp;
        return server != -1 ? server : TimeMgr.Inst.ClientTimeStamp;
    }

    /// <summary>For the time fields of operation records only: see <see cref="TimeMgr.ServerTimeStampMs"/>.</summary>
    public static long GetTimeStampMs()
    {
        if (!TimeMgr.Exists)
            return new DateTimeOffset(Platform.Clock.UtcNow).ToUnixTimeMilliseconds();
        var server = TimeMgr.Inst.ServerTimeStampMs;
        return server != -1 ? server : TimeMgr.Inst.ClientTimeStampMs;
    }

    static readonly Func<long> clock = GetTimeStamp;

    /// <summary>
    /// Counts down to a moment of the server's clock, as everything does that a window shows of it: it goes on while the
    /// machine sleeps, and is right again after each login.
    /// </summary>
    /// <param name="show">Hears the seconds that are left.</param>
    public static Tween CountTo(long moment, Action<long>? show = null) => Tween.Until(clock, moment, show);

    public static int GetTimeStamp(DateTime date) => (int)((date.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond);
    public static int GetTimeStampCn(DateTime date) => (int)GameCalendar.FromWallClock(date);

    public static DateTime GetDateTime(long seconds) => GetDateTimeByMill(seconds * 1000);
    public static DateTime GetDateTimeByMill(long milliseconds) => new(DateTime.UnixEpoch.Ticks + milliseconds * TimeSpan.TicksPerMillisecond);
    public static DateTime GetDateTimeCn(long seconds) => GameCalendar.WallClock(seconds);
    public static DateTime DateTimeNowCn() => GetDateTimeCn(GetTimeStamp());

    /// <summary>The date and time in the player's own zone.</summary>
    public static DateTime ConvertFromUnixTimestamp(long seconds) =>
        TimeZoneInfo.ConvertTimeFromUtc(DateTime.UnixEpoch.AddSeconds(seconds), Platform.Clock.Zone);

    public static bool IsToday(int timestamp) => GameCalendar.IsSameDay(timestamp, GetTimeStamp());

    /// <param name="date">Written "yyyy-MM-dd".</param>
    public static bool IsToday(string date)
    {
        var now = DateTimeNowCn();
        Log.Info($"IsToday {date} | {now:yyyyMMdd}");
        return date == now.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
    }

    /// <summary>The next 00:00.</summary>
    public static long Tomorrow => GameCalendar.DayStart(GetTimeStamp()) + GameCalendar.Day;

    /// <summary>Seconds to the next 00:00; a whole day at 00:00 itself.</summary>
    public static int GetDayInterval() => (int)(Tomorrow - GetTimeStamp());

    /// <summary>Seconds to Sunday, 23:59:59.</summary>
    public static int GetWeekEndInterval()
    {
        var now = GetTimeStamp();
        var left = (int)(GameCalendar.WeekStart(now) + GameCalendar.Week - 1 - now);
        Log.Info($"{left / 86400}天 {left / 3600 % 24}小时 {left / 60 % 60}分钟 {left % 60}秒");
        return left;
    }

    public static int GetCurrentMonthDaysCount()
    {
        var now = GetTimeStamp();
        var count = GameCalendar.DaysInMonth(now);
        Log.Info($"{GetDateTimeCn(now).Month}月有{count}天");
        return count;
    }

    /// <summary>Unix seconds of today's 00:00; the server's key of counts by day.</summary>
    public static int GetCurrDayYMD() => (int)GameCalendar.DayStart(GetTimeStamp());

    public static int Day2Sceonds(int days) => days * 86400;

    /// <summary>"05:09", and "25:00:09" from an hour on.</summary>
    public static string Seconds2ClockTime(long seconds) => seconds < 3600
        ? string.Create(CultureInfo.InvariantCulture, $"{seconds / 60:00}:{seconds % 60:00}")
        : string.Create(CultureInfo.InvariantCulture, $"{seconds / 3600:00}:{seconds / 60 % 60:00}:{seconds % 60:00}");

    public static string Seconds2MaxUnit(int seconds) => Seconds2MaxUnit((long)seconds);

    /// <summary>The largest unit alone: "3 days" of three and a half.</summary>
    public static string Seconds2MaxUnit(long seconds) => seconds switch
    {
        >= 86400 => $"{seconds / 86400}{GetLanguageDay()}",
        >= 3600 => $"{seconds / 3600}{GetLanguageHours()}",
        >= 60 => $"{seconds / 60}{GetLanguageMinute()}",
        _ => $"{seconds % 60}{GetLanguageSecond()}",
    };

    /// <summary>Of what doesn't run, to the minute: "1h 15m", but no "45m 0s".</summary>
    public static string Length(long seconds) => seconds < 3600 || seconds < 86400 && seconds % 3600 == 0 ? Seconds2MaxUnit(seconds) : InWords(seconds);

    /// <summary>At most two units, each but the seconds followed by a space.</summary>
    public static string Seconds2MaxUnit2(long seconds)
    {
        var (days, hours, minutes) = (seconds / 86400, seconds / 3600 % 24, seconds / 60 % 60);
        var text = days > 0 ? $"{days}{GetLanguageDay()} " : "";
        if (hours > 0)
        {
            text += $"{hours}{GetLanguageHours()} ";
            if (days > 0)
                return text;
        }
        if (minutes > 0)
        {
            text += $"{minutes}{GetLanguageMinute()} ";
            if (days > 0 || hours > 0)
                return text;
        }
        return days > 0 || hours > 0 ? text : $"{text}{seconds % 60}{GetLanguageSecond()}";
    }

    /// <summary>The same as it is shown: "1d 5h", and in Chinese without spaces.</summary>
    public static string InWords(long seconds) =>
        L10nHelper.Language == L10nHelper.ChineseSimplified ? Seconds2MaxUnit2(seconds).Replace(" ", "", StringComparison.Ordinal) : Seconds2MaxUnit2(seconds).Trim();

    /// <summary>Of something that is awaited: "1d 5h", and by the second on its last day.</summary>
    public static string Seconds2Wait(long seconds) => seconds >= 86400 ? InWords(seconds) : Seconds2ClockTime(seconds);

    /// <summary>Of what ends some day: "1d 5h", and the largest unit alone on its last day.</summary>
    public static string Seconds2Left(long seconds) => seconds >= 86400 ? InWords(seconds) : Seconds2MaxUnit(seconds);

    public static string? GetLanguageDay() => L10nHelper.GetLanguage(601004);
    public static string? GetLanguageHours() => L10nHelper.GetLanguage(601001);
    public static string? GetLanguageMinute() => L10nHelper.GetLanguage(601002);
    public static string? GetLanguageSecond() => L10nHelper.GetLanguage(601003);
}

using Halvost.Rules;

namespace Halvost.Server;

// When he plays follows from the clock too: some visits a day, at hours of his own.
public sealed partial class Citizen
{
    const int visitsADay = 5;

    // Seconds.
    const double awake = 16 * 3600, longestVisit = 4500, shortestVisit = 1200;

    /// <summary>Days that are looked through for his last visit.</summary>
    const int memory = 14;

    /// <summary>How many of his visits he really makes, and how surely he does what there is to do every day.</summary>
    internal double Diligence => field > 0 ? field : field = 0.5 + 0.48 * Fate.Of(Uid, 0, Fate.Diligence);

    /// <summary>Whether he plays at that moment, and since when he does or does not.</summary>
    public (bool IsOnline, long Since) PresenceAt(long time)
    {
        var today = GameCalendar.DayNumber(time);
        for (var day = today; day > today - memory; day--)
            for (var i = visitsADay - 1; i >= 0; i--)
                if (Visit(day, i) is var (start, end) && start <= time)
                    return time < end ? (true, start) : (false, end);
        return (false, time - memory * GameCalendar.Day);
    }

    /// <summary>When he has come on that day; null when he has not.</summary>
    internal long? ComesOn(long day)
    {
        for (var i = 0; i < visitsADay; i++)
            if (Visit(day, i) is var (start, _)) return start;
        return null;
    }

    /// <summary>All visits of a day begin on it, one after the other.</summary>
    (long Start, long End)? Visit(long day, int number)
    {
        var when = day * visitsADay + number;
        if (Fate.Of(Uid, when, Fate.Visit) > Diligence) return null;
        var (late, span) = (1 - Math.Pow(Fate.Of(Uid, 0, Fate.Hours), 2), awake / visitsADay);
        var wakes = (GameCalendar.Day - awake) * late;
        var start = wakes + span * (number + 0.6 * Fate.Of(Uid, when, Fate.Start));
        var length = shortestVisit + (longestVisit - shortestVisit) * Fate.Of(Uid, when, Fate.Length);
        var dayStart = GameCalendar.DayStart(0) + (day - GameCalendar.DayNumber(0)) * GameCalendar.Day;
        return (dayStart + (long)start, dayStart + (long)Math.Min(start + length, wakes + span * (number + 1) - 60));
    }
}

/// <summary>Chance that is the same whenever somebody looks: what happens to whom at which time follows from nothing else.</summary>
static class Fate
{
    public const int Diligence = 1, Visit = 2, Hours = 3, Start = 4, Length = 5;

    // Guilds.
    public const int Language = 10, Seeker = 11, Build = 12, BuildTime = 13, Generosity = 14, Word = 15, Wanted = 16, Who = 17, Leaver = 18, Answer = 19, Refusal = 20, Heir = 21, Pause = 22;

    /// <summary>From 0 up to, but not including, 1.</summary>
    public static double Of(long who, long when, int what)
    {
        // SplitMix64: neighbouring numbers have nothing in common.
        var x = unchecked((ulong)who * 0x9E3779B97F4A7C15 + (ulong)when * 0xD1B54A32D192ED03 + (ulong)what * 0x2545F4914F6CDD1D);
        x = unchecked((x ^ (x >> 30)) * 0xBF58476D1CE4E5B9);
        x = unchecked((x ^ (x >> 27)) * 0x94D049BB133111EB);
        return ((x ^ (x >> 31)) >> 11) * (1.0 / (1L << 53));
    }

    /// <summary>From 0 up to, but not including, the limit.</summary>
    public static int Of(long who, long when, int what, int limit) => (int)(Of(who, when, what) * limit);
}

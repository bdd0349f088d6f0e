namespace Halvost.Rules;

/// <summary>What a moment is if the clock that reads an earlier time is wrong.</summary>
/// <param name="Dates">How many had begun for its owner by then.</param>
public sealed record HeldTime(string What, long Time, long Dates);

/// <summary>
/// Moments until which somebody owns something, or up to which he has been paid. One that lies too far ahead counts from now
/// (<see cref="StoredTime"/>). But it may be the clock that is behind: so the old moment is held beside the new one, and comes
/// back as soon as it can be right, unless so many dates have begun that the earlier time was.
/// </summary>
public sealed class HeldTimes
{
    const string clock = "clock";

    public List<HeldTime> All { get; set; } = [];

    /// <summary>What the clock read when the owner was looked after, give or take an hour.</summary>
    public long Seen { get; set; }

    /// <summary>Comes before all else whenever the owner is looked after.</summary>
    /// <returns>Whether the clock was set back, or is right again.</returns>
    public bool Look(long now, DayLog days)
    {
        const long pause = 3600;
        if (Math.Abs(now - Seen) < pause) return false;
        var (isBack, isRight) = (now < Seen, Restore(clock, 0L, now, 0, days) > 0);
        if (isBack) All.Add(new(clock, Seen, days.Count()));
        Seen = now;
        return isBack || isRight;
    }

    /// <summary>For a moment that is stored now. Stored by a clock that is behind, it would be over when that is put right.</summary>
    public T Begin<T>(string what, T time, long now, DayLog days) where T : struct, IBinaryInteger<T>
    {
        All.RemoveAll(one => one.What == what);
        foreach (var later in All.FindAll(one => one.What == clock))
            All.Add(new(what, long.CreateChecked(time) + (GameCalendar.DayNumber(later.Time) - GameCalendar.DayNumber(now)) * GameCalendar.Day, days.Count()));
        return time;
    }

    /// <summary>For a moment that was stored: as it counts now.</summary>
    /// <param name="ahead">By how much it may lie ahead; 0 for what has happened.</param>
    public T Mend<T>(string what, T time, long now, long ahead, DayLog days) where T : struct, IBinaryInteger<T>
    {
        time = Restore(what, time, now, ahead, days);
        var mended = StoredTime.Mend(time, now, ahead);
        if (mended != time) All.Add(new(what, long.CreateChecked(time), days.Count()));
        return mended;
    }

    /// <summary>Brings back what can be right now, and shortens nothing.</summary>
    public T Restore<T>(string what, T time, long now, long ahead, DayLog days) where T : struct, IBinaryInteger<T>
    {
        if (All.Count == 0) return time;
        All.RemoveAll(one => days.IsSettled(one.Dates));
        foreach (var one in All.FindAll(one => one.What == what && one.Time <= now + ahead))
        {
            All.Remove(one);
            time = T.Max(time, T.CreateChecked(one.Time));
        }
        return time;
    }
}

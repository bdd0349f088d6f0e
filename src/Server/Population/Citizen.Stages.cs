namespace Halvost.Server;

// How far he is follows from the clock alone, so chat, rankings and his own card tell the same story.
public sealed partial class Citizen
{
    /// <summary>Around 1 for the best, two thirds for the middle one.</summary>
    double Ability => field > 0 ? field : field = Math.Pow(1 - rank / (double)Population.Count, 0.58) * (0.85 + 0.3 * Chance("ability").NextDouble());

    /// <summary>The highest main stage that he has passed at that moment.</summary>
    public int StageAt(long time)
    {
        var count = All.TbMainStage.DataList.Count;
        return (int)Math.Clamp(count * ServerPace.Best(Math.Max(0.2, world.DayOf(ServerId, time) - joined)) * Ability, Math.Min(1, count), count);
    }

    /// <summary>Whether a system was open to him at that moment.</summary>
    internal bool Has(SystemUnLockType system, long time) => All.TbSystemUnLock.GetByType(system) is { Invalid: false } rule && StageAt(time) >= rule.StageId;

    /// <summary>The second in which he passed the stage; null when he has not. Those of the first hours count from the moment when he came.</summary>
    public long? PassedAt(int stage)
    {
        var (before, after) = (Came, world.Clock.Now);
        if (StageAt(after) < stage) return null;
        if (StageAt(before) >= stage) return before;
        while (after - before > 1)
        {
            var middle = (before + after) / 2;
            if (StageAt(middle) >= stage) after = middle;
            else before = middle;
        }
        return after;
    }

    /// <summary>When he began on this server.</summary>
    long Came => world.Clock.Now - (long)(Math.Max(0, world.DayOf(ServerId, world.Clock.Now) - joined) * GameCalendar.Day);
}

public sealed partial class World
{
    /// <summary>Days since a server opened, with the hours as a fraction; it opened at 1.</summary>
    internal double DayOf(int serverId, long time) =>
        OpenDays(serverId) + (time - GameCalendar.DayStart(Clock.Now)) / (double)GameCalendar.Day;

    /// <summary>When a day of a server begins or began; it opened on day 1.</summary>
    public long DayStart(int serverId, int day) => GameCalendar.DayStart(Clock.Now) + (day - OpenDays(serverId)) * GameCalendar.Day;
}

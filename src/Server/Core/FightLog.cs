namespace Halvost.Server;

static class FightLog
{
    /// <summary>Seconds between the clocks of game and world.</summary>
    public const int Drift = 5;

    /// <summary>The seconds in which a fight began and ended. Its log counts milliseconds from the second that the game was told when it logged in.</summary>
    /// <param name="longest">Seconds that such a fight may take.</param>
    public static (long Began, long Ended) TimesOf(Call call, IReadOnlyList<BattleRecord> log, int longest)
    {
        if (log.Count == 0) return (call.Now, call.Now);
        var told = call.Link.ClockTold;
        var (began, ended) = (told + (log[0].Time - told) / 1000, told + (log[^1].Time - told) / 1000);
        // Lines of an earlier connection count from another second: then it began before this one.
        return began <= call.Now + Drift && ended >= began ? (began, ended) : (told - longest, call.Now);
    }
}

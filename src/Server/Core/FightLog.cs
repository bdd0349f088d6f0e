namespace Halvost.Server;

/// <summary>What the log of a fight tells.</summary>
static class FightLog
{
    /// <summary>Seconds between the clocks of game and world.</summary>
    public const int Drift = 5;

    /// <summary>So many times the usual damage nobody does, however well his skills go together.</summary>
    const int beyondAll = 100;

    // To read a number takes the square of its length.
    const int digits = 1000;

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

    public static bool IsDead(BattleRole role) => role.NewHp is "0" or ['-', ..];

    /// <summary>What the line has given to an enemy, or taken from him.</summary>
    public static BigInteger Change(BattleRecord record)
    {
        Call.Require(record.DeltaValue.Length <= digits, reason: "nothing is so large");
        return record.Target is { Type: BattleRoleType.Enemy } && BigInteger.TryParse(record.DeltaValue, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var change) ? change : 0;
    }

    /// <summary>More damage than this he can't have done in so many seconds.</summary>
    public static BigInteger MostOf(Player player, int seconds)
    {
        var stats = player.Stats();
        return beyondAll * BigInteger.Max(Citizen.DamageOf(stats), stats.FinalValue(StatsType.ATK) * seconds);
    }
}

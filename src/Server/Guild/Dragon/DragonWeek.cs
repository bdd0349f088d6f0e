namespace Halvost.Server;

/// <summary>All that somebody has done to dragons in a week, in whatever guild.</summary>
sealed class DragonWeek() : WeekRanking(RankActivity.DragonFightRank, SystemUnLockType.DragonFight)
{
    public override IReadOnlyList<Item> Prize(RankActivity type, int rank) => RankPrizes.Of(TableMgr.Tables.TbDragonFight.Data.RankRewards, rank);

    public override BigInteger Score(Citizen citizen, Contest contest, long time)
    {
        var score = BigInteger.Zero;
        if (!citizen.HasGuild) return score;
        for (var day = contest.Start; day < contest.End && day <= time; day += GameCalendar.Day)
            if (citizen.DragonFightsOn(GameCalendar.DayNumber(day)) is var fights && fights.Time <= time) score += fights.Damage;
        return score;
    }
}

public sealed partial class Citizen
{
    const int remembered = 7;

    readonly (long Day, DragonFights Fights)[] dragonFights = new (long, DragonFights)[remembered];

    /// <summary>Whether he belongs to a guild now, whichever it is.</summary>
    public bool HasGuild => world.Guilds(ServerId).Of(Uid) is not null;

    /// <summary>What he does to his guild's dragon on a day, all his fights together; nothing before it is open to him.</summary>
    public DragonFights DragonFightsOn(long day)
    {
        ref var known = ref dragonFights[day % remembered];
        if (known.Day != day) known = (day, FightsOn(day));
        return known.Fights;
    }

    DragonFights FightsOn(long day)
    {
        if (TableMgr.Tables.TbDragonFight.Data is not { FreeFightNum: var count } || ServesOn(day) is not { } time || !Has(SystemUnLockType.DragonFight, time)) return default;
        // A fight against the dragon brings somewhat more than a minute in the dream.
        return new(time, count, (BigInteger)((double)DamageAt(time) * count * (1.4 + 0.7 * Fate.Of(Uid, day)[Question.Dragon])));
    }
}

/// <summary>What somebody did to the dragon on one visit.</summary>
public readonly record struct DragonFights(long Time, int Count, BigInteger Damage);

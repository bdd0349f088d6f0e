namespace Halvost.Server;

// Each guild has one dragon a week; all members fight the same.
public sealed partial class Guilds
{
    /// <summary>Weeks whose dragons are remembered, for members who were away.</summary>
    const int pastDragons = 60;

    /// <summary>Dragons that are kept whole for the case that their week comes again.</summary>
    const int otherDragons = 8;

    /// <summary>The dragon as it is at that moment. With a week a new one comes.</summary>
    public static GuildDragon DragonOf(GuildRecord guild, long time)
    {
        var week = GameCalendar.WeekStart(time);
        // A clock that was put right by some seconds brings no old week back.
        if (guild.Dragon is { } dragon && (dragon.Week == week || dragon.Week > time && dragon.Week - time < minute)) return dragon;
        if (guild.Dragon is { } gone)
        {
            guild.PastDragons[gone.Week] = gone.Level;
            if (guild.PastDragons.Count > pastDragons) guild.PastDragons.Remove(guild.PastDragons.Keys.Min());
            guild.OtherDragons.Add(gone);
            if (guild.OtherDragons.Count > otherDragons) guild.OtherDragons.RemoveAt(0);
        }
        // The clock has been wrong, and the week goes on.
        if (guild.OtherDragons.FirstOrDefault(other => other.Week == week) is { } back)
        {
            guild.OtherDragons.Remove(back);
            return guild.Dragon = back;
        }
        return guild.Dragon = new GuildDragon { Week = week, Level = 1, Hp = Bag.Text(DragonWalk.Life(1).Hp) };
    }

    /// <summary>How far the guild's dragon came in a week that is over; 0 for one that nobody fought.</summary>
    public static int DragonLevelIn(GuildRecord guild, long week) => guild.Dragon?.Week == week ? guild.Dragon.Level : guild.PastDragons.GetValueOrDefault(week);

    /// <summary>The simulated members' fights until that moment. The dragon of a guild without players waits for the first to come.</summary>
    public void FightOn(GuildRecord guild, long time)
    {
        var dragon = DragonOf(guild, time);
        var since = Math.Max(dragon.Week - 1, dragon.Until);
        List<DragonFights> all = [];
        foreach (var member in guild.Members)
            for (var day = GameCalendar.DayNumber(since + 1); day <= GameCalendar.DayNumber(time); day++)
                if (world.Population.Find(member.Uid)?.DragonFightsOn(day) is { Damage.Sign: > 0 } fights && fights.Time > since && fights.Time <= time) all.Add(fights);
        foreach (var fights in all.OrderBy(fights => fights.Time)) Strike(guild, fights.Damage, fights.Time, fights.Count);
        // A clock set back brings nothing twice.
        dragon.Until = Math.Max(since, time);
    }

    /// <summary>What was done to the dragon comes off the hit points that it has now. After the last one the same comes back, whole again.</summary>
    public static void Strike(GuildRecord guild, BigInteger damage, long time, int fights = 1)
    {
        var dragon = DragonOf(guild, time);
        var (life, hp) = DragonWalk.After(dragon.Level, Bag.Parse(dragon.Hp) - damage);
        var isBeyond = life.Level > DragonWalk.LastLevel;
        if (isBeyond) (life, hp) = (DragonWalk.Life(DragonWalk.LastLevel), DragonWalk.Life(DragonWalk.LastLevel).Hp);
        dragon.Fights = isBeyond ? 0 : life.Level == dragon.Level ? dragon.Fights + fights : 1;
        (dragon.Level, dragon.Hp) = (life.Level, Bag.Text(hp));
        guild.BestDragon = Math.Max(guild.BestDragon, dragon.Level);
    }
}

namespace Halvost.Server;

/// <summary>
/// The arena league of a server: all of its people, and every player whose arena is open. What citizens do among
/// themselves follows from the clock; what players have won from them or lost to them is kept in the server's book.
/// </summary>
static partial class League
{
    /// <summary>Each settlement sends the whole log.</summary>
    const int logged = 50;

    /// <summary>Seconds. Rankings of seasons that ended earlier are settled.</summary>
    const long kept = 30 * GameCalendar.Day;

    static string BookOf(int serverId) => string.Create(CultureInfo.InvariantCulture, $"arena {serverId}");

    /// <summary>Who has gained or lost how much, and when, at the hands of players.</summary>
    static IEnumerable<LeagueRankRoleRecordData> Book(World world, int serverId) => world.Shared<S2CLeaguePkRecordList>(BookOf(serverId)).LeagueRankRoleRecordData;

    public static bool IsOpen(Player player) => player.IsOpen(SystemUnLockType.BattleArena);

    // ---- scores ----

    public static int ScoreOf(Citizen citizen, Contest season, long time)
    {
        var score = citizen.ArenaScore(season, time);
        foreach (var line in Book(citizen.World, citizen.ServerId))
            if (line.LeagueRankRoleData.BaseData.PlayerUid == citizen.Uid && line.Time >= season.Start && line.Time < season.End && line.Time <= time) score += line.Score;
        return Math.Max(0, score);
    }

    public static int ScoreOf(Player player, Contest season) => (int)Contests.EntryOf(player, season).Score;

    /// <summary>Of whoever has that number; null when nobody does. Nothing is changed by asking.</summary>
    static int? ScoreOf(World world, int uid, Contest season, long time) =>
        world.Population.Find(uid) is { } citizen ? ScoreOf(citizen, season, time)
        : world.Find(uid) is { } player ? (int)(Contests.Find(player, season)?.Score ?? TableMgr.Tables.TbCommon.Data.ArenaInitScore) : null;

    /// <summary>Changes somebody's score, which never falls below 0. Returns by how much.</summary>
    static int Change(Call call, Player player, Contest season, int by)
    {
        var entry = Contests.EntryOf(player, season);
        by = Math.Max(by, -(int)entry.Score);
        entry.Score += by;
        return by;
    }

    static void Change(Call call, Citizen citizen, long time, int by)
    {
        var book = call.Shared<S2CLeaguePkRecordList>(BookOf(citizen.ServerId)).LeagueRankRoleRecordData;
        while (book.Count > 0 && book[0].Time < time - kept) book.RemoveAt(0);
        book.Add(new LeagueRankRoleRecordData { LeagueRankRoleData = new() { BaseData = new() { PlayerUid = citizen.Uid } }, Time = (int)time, Score = by });
    }

    // ---- who stands near ----

    /// <summary>Points that a duel or two decide. Who is no further away stands where he does.</summary>
    const int near = 60;

    /// <param name="Citizen">Null for a player.</param>
    readonly record struct Neighbour(int Uid, int Score, int Stage, Citizen? Citizen);

    static int StageOf(Player player) => player.Data.StageData.MaxPassedStageIds.GetValueOrDefault((int)StageType.Main);

    static IEnumerable<Neighbour> Citizens(Player player, Contest season, long time) =>
        player.World.Population.Of(player.ServerId).Select(citizen => new Neighbour(citizen.Uid, ScoreOf(citizen, season, time), citizen.StageAt(time), citizen));

    static IEnumerable<Neighbour> Players(Player player, Contest season, long time) =>
        player.World.PlayersOf(player.ServerId).Where(one => one != player && IsOpen(one)).Select(one => new Neighbour(one.Uid, ScoreOf(player.World, one.Uid, season, time)!.Value, StageOf(one), null));

    /// <summary>The nearest by score, with the nearest in power first among those who stand alike.</summary>
    static List<Neighbour> Around(Player player, IEnumerable<Neighbour> others, Contest season, long time, int count)
    {
        var (world, own, stage) = (player.World, ScoreOf(player, season), StageOf(player));
        int Gap(Neighbour one) => Math.Abs(one.Score - own) / near;
        List<Neighbour> all = [.. others.OrderBy(Gap).ThenBy(one => Math.Abs(one.Stage - stage)).ThenBy(one => one.Uid)];
        if (all.Count <= count) return all;
        var last = Gap(all[count - 1]);
        if (Gap(all[count]) > last) return all[..count];
        // Who has come as far is about as strong: of those who stand alike only these are looked at closely.
        var first = all.FindIndex(one => Gap(one) == last);
        var alike = all.Skip(first).TakeWhile(one => Gap(one) == last).Take(4 * count);
        var power = Log(PowerOf(player));
        return [.. all.Take(first), .. alike.OrderBy(one => Math.Abs(Log(one.Citizen?.PowerAt(time) ?? PowerOf(world.Find(one.Uid)!)) - power)).Take(count - first)];

        static double Log(BigInteger power) => BigInteger.Log(BigInteger.Max(1, power));
    }

    /// <summary>Blessings don't count in a duel.</summary>
    static BigInteger PowerOf(Player player) => player.Stats().FightPower(StatsSystem.Blessing);

    // ---- the log ----

    static void Note(Player player, ArenaFight fight)
    {
        var log = player.Own.Arena.Log;
        log.Add(fight);
        if (log.Count > logged) log.RemoveRange(0, log.Count - logged);
    }

    static string NewId(int uid, long time, char kind) => string.Create(CultureInfo.InvariantCulture, $"{time}{kind}{uid}");
}

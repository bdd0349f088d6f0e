namespace Halvost.Server;

// Others attack him all day, whether he is here or not. When, by whom and how it ends follows from the moment alone, so it doesn't matter when it is worked out.
static partial class League
{
    const int attacksADay = 4, attackers = 6;

    /// <summary>Seasons before the running one whose attacks are still worked out: their log is longer than what is kept.</summary>
    const int remembered = 2;

    /// <summary>The first attack on him after that moment.</summary>
    static long NextAttack(int uid, long after)
    {
        const long part = GameCalendar.Day / attacksADay;
        for (var begin = GameCalendar.DayStart(after) + (after - GameCalendar.DayStart(after)) / part * part; ; begin += part)
        {
            var at = begin + ChanceOf(uid, begin).Next((int)part);
            if (at > after) return at;
        }
    }

    static Random ChanceOf(int uid, long time)
    {
        var seed = (ulong)time * 0x9E3779B97F4A7C15 + (ulong)uid * 0xC2B2AE3D27D4EB4F;
        seed ^= seed >> 29;
        return new Random((int)(seed * 0xBF58476D1CE4E5B9 >> 33));
    }

    /// <summary>Something has happened to him that he doesn't know of yet.</summary>
    public static bool IsDue(Player player) =>
        IsOpen(player) && player.Own.Arena.Until is var until && (until == 0 || NextAttack(player.Uid, until) <= player.Now || ArenaSeason.Of(player.World, player.ServerId, until).End <= player.Now);

    /// <summary>Works out all that has happened to him until now.</summary>
    public static void CatchUp(Call call, Player player)
    {
        if (!IsDue(player)) return;
        var (world, server, arena, now) = (call.World, player.ServerId, player.Own.Arena, call.Now);
        if (arena.Until == 0) arena.Until = now;
        while (true)
        {
            var season = ArenaSeason.Of(world, server, arena.Until);
            var entry = Contests.EntryOf(player, season);
            var next = NextAttack(player.Uid, arena.Until);
            if (Math.Min(next, season.End) > now) return;
            if (next < season.End)
            {
                Attack(call, player, season, next);
                arena.Until = next;
                continue;
            }
            // Who has fought no duel of his own gets nothing for it.
            if (arena.LastFought != season.Start) entry.IsClosed = entry.IsSettled = true;
            var running = ArenaSeason.Of(world, server, now);
            arena.Until = Math.Max(season.End, running.Start - remembered * (running.End - running.Start));
        }
    }

    static void Attack(Call call, Player player, Contest season, long time)
    {
        var (row, chance, own) = (TableMgr.Tables.TbRankArenaScore.Get(PropsType.RandomRoll), ChanceOf(player.Uid, time), ScoreOf(player, season));
        var near = Around(player, Citizens(player, season, time), season, time, attackers);
        if (near.Count == 0) return;
        var (_, score, _, citizen) = near[chance.Next(near.Count)];
        var attacker = citizen!;
        var hasWon = chance.NextDouble() < ArenaOdds.OfWin(attacker.PowerAt(time), PowerOf(player));
        var gain = hasWon ? row.GetWinScore(score, own) : row.LoseRankScore;
        var change = Change(call, player, season, -gain);
        Change(call, attacker, time, gain);
        var id = NewId(attacker.Uid, time, 'a');
        // A clock that was ahead may have brought it before.
        player.Own.Arena.Log.RemoveAll(known => known.Id == id);
        Note(player, new(id, attacker.Uid, time, score, change, !hasWon));
    }
}

namespace Halvost.Server;

/// <summary>A season of the arena. Everybody begins it with the same score; seasons follow one another from the server's first day.</summary>
sealed class ArenaSeason : ContestKind
{
    /// <summary>The shops of the arena have so many sets of goods, one a season.</summary>
    const int rounds = 4;

    public static Contest Of(World world, int serverId, long time) => Contest.InTurn(RankActivity.LeagueRank, world.DayStart(serverId, 1), Length, time);

    static long Length => Math.Max(60, TableMgr.Tables.TbCommon.Data.ArenaSettlementTime);

    public static int Round(World world, int serverId, Contest season) => (int)((season.Start - world.DayStart(serverId, 1)) / Length % rounds);

    public override bool Holds(RankActivity type) => type == RankActivity.LeagueRank;
    public override SystemUnLockType SystemOf(RankActivity type) => SystemUnLockType.BattleArena;
    public override IEnumerable<Contest> At(World world, int serverId, long time) => [Of(world, serverId, time)];

    public override IReadOnlyList<Item> Prize(RankActivity type, int rank)
    {
        var rows = TableMgr.Tables.TbRankArenaReward.DataList;
        return (rows.Find(row => row.Id >= rank) ?? rows[^1]).Rewards;
    }

    public override BigInteger Score(Citizen citizen, Contest contest, long time) => League.ScoreOf(citizen, contest, time);

    public override void Begin(Player player, Contest contest) => Contests.EntryOf(player, contest).Score = TableMgr.Tables.TbCommon.Data.ArenaInitScore;

    /// <summary>Who has fought no duel of his own gets nothing for it.</summary>
    public override void End(Player player, Contest contest, BigInteger score)
    {
        if (player.Own.Arena.LastFought != contest.Start) Contests.EntryOf(player, contest).IsSettled = true;
    }
}

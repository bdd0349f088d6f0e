namespace Halvost.Server;

/// <summary>Who leads the league, and where he stands himself.</summary>
sealed class LeagueRankList : Handler<C2SLeagueRankList, S2CLeagueRankList>
{
    const int listed = 100;

    protected override S2CLeagueRankList Answer(Call call, C2SLeagueRankList request)
    {
        var (world, player, now) = (call.World, LeagueRows.Enter(call), call.Now);
        var season = ArenaSeason.Of(world, player.ServerId, now);
        var all = Contests.Standing(world, season, player.ServerId, now);
        var arena = player.Own.Arena;
        arena.Best = [.. all.Take(TableMgr.Tables.TbCommon.Data.ArenaBattleRankTopNum).Select(one => new ArenaRival(one.Uid, (int)one.Score))];
        arena.ToldScore = League.ScoreOf(player, season);
        var round = ArenaSeason.Round(world, player.ServerId, season);
        return new()
        {
            LeagueRankData = new() { RankNum = Contests.RankOf(player, season, now), RankScore = arena.ToldScore, RefreshTime = (int)season.End },
            LeagueRankRoleData = { all.Take(listed).Select((one, i) => new LeagueRankRoleData { BaseData = one.Card.Clone(), RankScore = (int)one.Score, RankNum = i + 1 }) },
            LeagueCoinData = new() { Round = round, SaleShopId = { League.Bargains(player) } },
            LeagueMedianData = new() { Round = round },
        };
    }
}

/// <summary>Opponents by chance, and others for them.</summary>
sealed class LeaguePkList : Handler<C2SLeaguePkList, S2CLeaguePkList>
{
    protected override S2CLeaguePkList Answer(Call call, C2SLeaguePkList request)
    {
        var (player, common) = (LeagueRows.Enter(call), TableMgr.Tables.TbCommon.Data);
        var data = player.Data.LeagueBaseData;
        var paid = new Receipt();
        if (request.IsRef)
        {
            if (data.RankPkFreeCnt < common.ArenaRankPkDayFreeNum) data.RankPkFreeCnt++;
            else paid = player.Bag.Pay(common.ArenaRandRefCostProp);
            League.Redraw(player);
        }
        else League.Draw(player);
        return new() { LeagueRankRoleData = { LeagueRows.Rivals(player) }, CostDatas = { paid.Costs }, RankPkFreeCnt = data.RankPkFreeCnt };
    }
}

sealed class LeaguePkRecordList : Handler<C2SLeaguePkRecordList, S2CLeaguePkRecordList>
{
    protected override S2CLeaguePkRecordList Answer(Call call, C2SLeaguePkRecordList request) => new() { LeagueRankRoleRecordData = { LeagueRows.Log(LeagueRows.Enter(call)) } };
}

/// <summary>Players as the arena's lists show them.</summary>
static class LeagueRows
{
    /// <summary>Whoever asks has an open arena, and hears the latest.</summary>
    public static Player Enter(Call call)
    {
        var player = call.Player;
        Call.Require(League.IsOpen(player), reason: "the arena is locked");
        League.CatchUp(call, player);
        return player;
    }

    public static IEnumerable<LeagueRankRoleData> Rivals(Player player) => player.Own.Arena.Rivals.Select(one => Row(player.World, one.Uid, one.Score));

    public static IEnumerable<LeagueRankRoleRecordData> Log(Player player) => player.Own.Arena.Log.Select(fight => new LeagueRankRoleRecordData
    {
        LeagueRankRoleData = Row(player.World, fight.Uid, fight.Score), Time = (int)fight.Time, Score = fight.Change, IsSuccess = fight.IsDone, Uuid = fight.Id,
    });

    static LeagueRankRoleData Row(World world, int uid, int score) =>
        new() { BaseData = (world.Population.Find(uid)?.Card ?? world.Find(uid)?.Data.PlayerData.BaseData)?.Clone() ?? new() { PlayerUid = uid }, RankScore = score };
}

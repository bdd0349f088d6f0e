namespace Halvost.Server;

/// <summary>Whose flowers are the most: seasons of equal length since the server's first day. Its prize comes by letter.</summary>
sealed class FarmSeason : ContestKind
{
    const int letterTitle = 5006090, letterText = 5006095;

    public override bool Holds(RankActivity type) => type == RankActivity.FarmRank;
    public override SystemUnLockType SystemOf(RankActivity type) => SystemUnLockType.FlowerRoom;
    public override bool IsPaidElsewhere => true;

    public override IEnumerable<Contest> At(World world, int serverId, long time) =>
        TableMgr.Tables.TbCommon.Data.FarmRankSettlementTime is > 0 and var length ? [Contest.InTurn(RankActivity.FarmRank, world.DayStart(serverId, 1), length, time)] : [];

    public override IReadOnlyList<Item> Prize(RankActivity type, int rank)
    {
        var rows = TableMgr.Tables.TbGreenHouseRankReward.DataList;
        return rows.Count == 0 ? [] : (rows.SkipLast(1).FirstOrDefault(row => row.Id >= rank) ?? rows[^1]).Rewards;
    }

    /// <summary>The free seeds bring more with each level of the greenhouse, and the last is reached after some eighty days.</summary>
    protected override double ADay(RankActivity type, double day) => 110 * Math.Pow(Math.Min(day, 80), 0.21);

    public override BigInteger Score(Citizen citizen, Contest contest, long time) => CitizenFarm.IsOpen(citizen, time) ? base.Score(citizen, contest, time) : 0;

    /// <summary>Whoever did nothing for it is not paid.</summary>
    public override void End(Player player, Contest contest, BigInteger score)
    {
        if (Contests.Find(player, contest) is not { IsSettled: false } entry) return;
        entry.IsSettled = true;
        if (score.Sign > 0 && Contests.Pay(entry, Contests.RankOf(player, contest, contest.End)) is { Count: > 0 } prize) PostOffice.Send(player, letterTitle, letterText, prize);
    }

    /// <summary>Flowers that somebody has harvested or stolen.</summary>
    public static void Count(Player player, int item, BigInteger number, bool isStolen)
    {
        if (TableMgr.Tables.TbGreenHouseRankScore.DataList.Find(row => row.Flowers == TableMgr.Tables.TbProps.Get(item).Type) is { } row)
            Contests.Add(player, RankActivity.FarmRank, number * (isStolen ? row.StealScore : row.GainScore));
    }
}

sealed class FarmRankList : FarmHandler<C2SFarmRankList, S2CFarmRankList>
{
    const int listed = 100;

    protected override S2CFarmRankList Answer(Call call, C2SFarmRankList request, FarmData farm)
    {
        var (player, world) = (call.Player, call.World);
        var ended = player.Own.Contests.Where(entry => entry.Type == RankActivity.FarmRank && entry.End <= call.Now).OrderBy(entry => entry.End).ToList();
        var got = new Receipt();
        // What ended before there were letters for it.
        foreach (var season in ended.Where(entry => entry is { IsClosed: true, IsSettled: false }))
        {
            season.IsSettled = true;
            // Whoever did nothing for it is not paid.
            if (season.Score.Sign > 0) got.Add(player.Bag.Add(Contests.Pay(season, Contests.RankOf(player, season.Contest, season.End))));
        }
        var contest = Contests.Running(world, player.ServerId, RankActivity.FarmRank) ?? throw new Refusal(ErrorCode.Error, "there are no seasons");
        return new()
        {
            LeagueRankData = Of(player, contest, call.Now),
            OldLeagueRankData = ended.Count > 0 ? Of(player, ended[^1].Contest, ended[^1].End) : null,
            LeagueRankRoleData =
            {
                Contests.Standing(world, contest, player.ServerId, call.Now).Take(listed).Select((one, i) => new LeagueRankRoleData { BaseData = one.Card.Clone(), RankScore = (int)one.Score, RankNum = i + 1 }),
            },
            SeasonResultDropDatas = { got.Gains },
        };
    }

    static LeagueRankData Of(Player player, Contest contest, long time) =>
        new() { RankNum = Contests.RankOf(player, contest, time), RankScore = (int)Contests.ScoreOf(player, contest), RefreshTime = (int)contest.End };
}

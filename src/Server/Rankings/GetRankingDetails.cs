namespace Halvost.Server;

/// <summary>Who leads a ranking, and where the player himself stands.</summary>
sealed class GetRankingDetails : Handler<C2SGetRankingDetails, S2CGetRankingDetails>
{
    const int listed = 100;

    protected override S2CGetRankingDetails Answer(Call call, C2SGetRankingDetails request)
    {
        var (player, type) = (call.Player, (RankActivity)request.Type);
        if (type == RankActivity.UserPowerRank) return Reply(player, Strongest(player.World, player.ServerId), () => 0);
        var contest = Contests.Running(player.World, player.ServerId, type) ?? throw new Refusal(ErrorCode.Error, $"nobody is ranked by {request.Type} now");
        return Reply(player, Contests.Standing(player.World, contest, player.ServerId, call.Now), () => Contests.RankOf(player, contest, call.Now));
    }

    static List<Ranked> Strongest(World world, int server) =>
        [.. world.Population.Of(server).Select(citizen => new Ranked(citizen.Uid, citizen.Score(RankActivity.UserPowerRank), citizen, null))
            .Concat(world.PlayersOf(server).Select(player => new Ranked(player.Uid, player.Stats().FightPower(), null, player)))
            .OrderByDescending(one => one.Score).ThenBy(one => one.Uid)];

    /// <param name="unranked">His rank while he has no score.</param>
    static S2CGetRankingDetails Reply(Player player, List<Ranked> all, Func<int> unranked)
    {
        var own = all.FindIndex(one => one.Uid == player.Uid);
        return new()
        {
            RankingPlayers = { all.Take(listed).Select((one, i) => Row(one, i + 1)) },
            Player = own < 0 ? Row(new(player.Uid, 0, null, player), unranked()) : Row(all[own], own + 1),
        };
    }

    static RankingPlayer Row(Ranked one, int rank) => new() { BaseData = one.Card.Clone(), LeaderId = one.Card.LeaderId, RankNum = rank, RankScore = Bag.Text(one.Score) };
}

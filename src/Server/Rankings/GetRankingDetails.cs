using System.Numerics;
using Buf;
using Cfg;

namespace Halvost.Server;

/// <summary>Who leads a ranking, and where the player himself stands.</summary>
sealed class GetRankingDetails : Handler<C2SGetRankingDetails, S2CGetRankingDetails>
{
    const int listed = 100;

    protected override S2CGetRankingDetails Answer(Call call, C2SGetRankingDetails request)
    {
        Call.Require(request.Type == (int)RankActivity.UserPowerRank, reason: $"nobody is ranked by {request.Type}");
        var (world, server) = (call.World, call.Player.ServerId);
        var all = world.Population.Of(server).Select(citizen => (citizen.Card, Power: citizen.Score(RankActivity.UserPowerRank)))
            .Concat(world.PlayersOf(server).Select(player => (Card: player.Data.PlayerData.BaseData, Power: player.Stats().FightPower())))
            .OrderByDescending(one => one.Power).ThenBy(one => one.Card.PlayerUid).ToList();
        return new()
        {
            RankingPlayers = { all.Take(listed).Select((one, i) => Row(i, one)) },
            Player = all.FindIndex(one => one.Card.PlayerUid == call.Player.Uid) is var own and >= 0 ? Row(own, all[own]) : null,
        };
    }

    static RankingPlayer Row(int index, (PlayerBaseData Card, BigInteger Power) one) =>
        new() { BaseData = one.Card.Clone(), LeaderId = one.Card.LeaderId, RankNum = index + 1, RankScore = Bag.Text(one.Power) };
}

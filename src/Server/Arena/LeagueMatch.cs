namespace Halvost.Server;

/// <summary>Pays the ticket and tells how the opponent fights today.</summary>
sealed class LeagueStartRankMatch : Handler<C2SLeagueStartRankMatch, S2CLeagueStartRankMatch>
{
    protected override S2CLeagueStartRankMatch Answer(Call call, C2SLeagueStartRankMatch request)
    {
        var (world, player) = (call.World, LeagueRows.Enter(call));
        var duel = League.Challenge(player, (PropsType)request.PropType, request.UId, request.Uuid);
        League.GiveUp(call, player);
        var paid = new Receipt();
        foreach (var price in TableMgr.Tables.TbRankArenaScore.Get((PropsType)duel.Ticket).CostProp) paid.Add(player.Bag.Pay(price));
        var (data, stats) = world.Population.Find(duel.Uid) is { } citizen ? (citizen.Data, citizen.Stats)
            : world.Find(duel.Uid) is { } other ? (other.Data, other.Stats()) : throw new Refusal(ErrorCode.Error, $"there is no {duel.Uid}");
        var build = PublicRecords.Battle(data, stats);
        player.Own.Arena.Duel = duel with { LeaderId = build.LeaderId };
        return new() { CostDatas = { paid.Costs }, EnemyBaseData = data.PlayerData.BaseData.Clone(), EnemyBattleData = build };
    }
}

sealed class LeagueSettleRankMatch : Handler<C2SLeagueSettleRankMatch, S2CLeagueSettleRankMatch>
{
    protected override S2CLeagueSettleRankMatch Answer(Call call, C2SLeagueSettleRankMatch request)
    {
        var player = LeagueRows.Enter(call);
        var duel = player.Own.Arena.Duel ?? throw new Refusal(ErrorCode.Error, "no duel to settle");
        var (own, other, got) = League.Settle(call, player, request.IsWin && CanBeWon(duel, request, call.Now));
        player.Did(TaskActionType.Duel);
        return new()
        {
            DropDatas = { got.Gains }, PlayerDeltaScore = own, EnemyDeltaScore = other,
            LeaguePkRankRoleData = { LeagueRows.Rivals(player) }, LeagueRankRoleRecordData = { LeagueRows.Log(player) },
        };
    }

    /// <summary>The other leader has fallen, or there was time enough for the duel to end by itself.</summary>
    static bool CanBeWon(ArenaStart duel, C2SLeagueSettleRankMatch request, long now)
    {
        var common = TableMgr.Tables.TbCommon.Data;
        return now - duel.Time >= common.ArenaBattleTime / Math.Max(1, common.SpeedUpRatio2)
            || request.Records.Any(record => record.Target is { Type: BattleRoleType.Leader } target && target.Id == duel.LeaderId && FightLog.IsDead(target));
    }
}

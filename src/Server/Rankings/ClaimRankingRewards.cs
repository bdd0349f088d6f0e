namespace Halvost.Server;

/// <summary>What a score has reached in a running contest: a target, or all of a round.</summary>
sealed class ClaimRankingTask : Handler<C2SReceiveRankingTaskRewards, S2CReceiveRankingTaskRewards>
{
    protected override S2CReceiveRankingTaskRewards Answer(Call call, C2SReceiveRankingTaskRewards request)
    {
        var (player, type) = (call.Player, (RankActivity)request.Type);
        var contest = Contests.Running(player.World, player.ServerId, type) ?? throw new Refusal(ErrorCode.Error, $"{request.Type} does not run");
        var row = TableMgr.Tables.TbTopRankingActivity.GetOrDefault(type) ?? throw new Refusal(ErrorCode.Error, $"{request.Type} has no targets");
        Call.Require(Contests.Find(player, contest) is { IsSettled: false }, reason: "he has had this contest");
        Call.Require(player.IsOpen(Contests.KindOf(type).SystemOf(type)), reason: $"{type} is locked");
        var score = Contests.ScoreOf(player, contest);
        var all = player.Data.RankingData.TaskDatas;
        if (!all.TryGetValue(request.Type, out var claims)) all[request.Type] = claims = new() { Type = request.Type };
        var claimed = request.IsRound ? claims.GotRoundTaskIds : claims.GotTaskIds;
        Call.Require(!claimed.Contains(request.Id), ErrorCode.RewardReceived);
        Receipt got;
        if (request.IsRound)
        {
            Call.Require(request.Id >= 0 && request.Id < row.TaskRewards.Count, reason: $"there is no round {request.Id}");
            Call.Require(row.TaskRewards[request.Id].Keys.All(target => score >= target), ErrorCode.TaskProgressLimit);
            got = player.Bag.Add(row.TaskRoundRewards[request.Id]);
        }
        else
        {
            var rewards = row.TaskRewards.Find(round => round.ContainsKey(request.Id)) ?? throw new Refusal(ErrorCode.Error, $"there is no target {request.Id}");
            Call.Require(score >= request.Id, ErrorCode.TaskProgressLimit);
            got = player.Bag.Add(rewards[request.Id]);
        }
        claimed.Add(request.Id);
        return new() { TopRankingData = claims, DropDatas = { got.Gains } };
    }

    protected override S2CReceiveRankingTaskRewards Repeated(Player player, S2CReceiveRankingTaskRewards reply)
    {
        // The contest may have come again since.
        if (player.Data.RankingData.TaskDatas.TryGetValue(reply.TopRankingData.Type, out var now)) reply.TopRankingData = now;
        else reply.TopRankingData = new() { Type = reply.TopRankingData.Type };
        return reply;
    }
}

sealed class GetRankLeaderDetails : Handler<C2SGetRankLeaderDetails, S2CGetRankLeaderDetails>
{
    protected override S2CGetRankLeaderDetails Answer(Call call, C2SGetRankLeaderDetails request)
    {
        var (world, server) = (call.World, call.Player.ServerId);
        var reply = new S2CGetRankLeaderDetails();
        foreach (var (stage, info) in StageSprint.Of(call, server).RankLeader)
        {
            if (info.RankingLeaderPlayerInfos.Count == 0) continue;
            var shown = reply.RankLeader[stage] = info.Clone();
            for (var i = 0; i < shown.RankingLeaderPlayerInfos.Count; i++) Fill(world, shown.RankingLeaderPlayerInfos[i], i + 1);
        }
        var (front, card) = StageSprint.Front(world, server);
        reply.NewStageId = call.Player.Data.RankingData.ServerUserRankingPassMaxStageId = front;
        if (card is not null) reply.NewStagePlayer = new() { BaseData = card.Clone(), LeaderId = card.LeaderId, RankNum = 1 };
        return reply;
    }

    static void Fill(World world, RankingPlayer one, int rank)
    {
        var uid = one.BaseData.PlayerUid;
        if ((world.Population.Find(uid)?.Card ?? world.Find(uid)?.Data.PlayerData.BaseData) is { } card) (one.BaseData, one.LeaderId) = (card.Clone(), card.LeaderId);
        one.RankNum = rank;
    }
}

/// <summary>The present of the day for who looks at the strongest, or that of a stage that somebody of the server has passed.</summary>
sealed class ClaimFixedRanking : Handler<C2SReceiveTopRankingReward, S2CReceiveTopRankingReward>
{
    protected override S2CReceiveTopRankingReward Answer(Call call, C2SReceiveTopRankingReward request)
    {
        var (player, data) = (call.Player, call.Player.Data.RankingData);
        Call.Require(player.IsOpen(SystemUnLockType.Ranking), reason: "rankings are locked");
        Receipt got;
        if (request.IsRankPowerDailyReward)
        {
            Call.Require(!data.RankPowerDailyReward, ErrorCode.RewardReceived);
            data.RankPowerDailyReward = true;
            got = player.Bag.Add(TableMgr.Tables.TbCommon.Data.RankPowerDailyReward);
        }
        else
        {
            var row = TableMgr.Tables.TbRankLeader.DataList.Find(row => row.Stage == request.StageId) ?? throw new Refusal(ErrorCode.Error, $"stage {request.StageId} is no goal");
            Call.Require(!data.RankLeaderGotReward.ContainsKey(row.Stage), ErrorCode.RewardReceived);
            var first = StageSprint.Of(call, player.ServerId).RankLeader.GetValueOrDefault(row.Stage)?.RankingLeaderPlayerInfos ?? [];
            Call.Require(first.Count > 0, ErrorCode.TaskProgressLimit);
            data.RankLeaderGotReward[row.Stage] = true;
            got = player.Bag.Add(row.AllReward);
            if (first.Any(one => one.BaseData.PlayerUid == player.Uid)) got.Add(player.Bag.Add([row.LeaderReward]));
        }
        return new() { RankLeaderGotReward = { data.RankLeaderGotReward }, RankPowerDailyReward = data.RankPowerDailyReward, DropDatas = { got.Gains } };
    }

    protected override S2CReceiveTopRankingReward Repeated(Player player, S2CReceiveTopRankingReward reply)
    {
        // Another day may have begun.
        reply.RankPowerDailyReward = player.Data.RankingData.RankPowerDailyReward;
        reply.RankLeaderGotReward.Clear();
        reply.RankLeaderGotReward.Add(player.Data.RankingData.RankLeaderGotReward);
        return reply;
    }
}

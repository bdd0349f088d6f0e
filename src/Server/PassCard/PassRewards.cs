namespace Halvost.Server;

sealed class ReceivePassCardReward : Handler<C2SReceivePassCardReward, S2CReceivePassCardReward>
{
    protected override S2CReceivePassCardReward Answer(Call call, C2SReceivePassCardReward request)
    {
        var player = call.Player;
        Call.Require(player.IsOpen(SystemUnLockType.PassCard), reason: "there is no pass yet");
        // The row after the last level is a chest, which opens by itself.
        Call.Require(request.Id >= 1 && request.Id <= PassLevels.Top, reason: $"there is no level {request.Id}");
        var (row, taken) = (TableMgr.Tables.TbPassCard.Get(request.Id), Taken(player, request.IsNormal));
        Call.Require(request.IsNormal || PassSeason.HasPass(player), ErrorCode.PassCardPremiumNoPurchase);
        Call.Require(!taken.Contains(row.Level), ErrorCode.PassCardRewardReceived);
        Call.Require(PassLevels.Level(PassSeason.Crystals(player)) >= row.Level, ErrorCode.PassCardDragonCrystalNotEnough);
        taken.Add(row.Level);
        var got = player.Bag.Add([request.IsNormal ? row.NoneReward : row.HighReward]);
        return new() { RewardIds = { taken }, DropDatas = { got.Gains } };
    }

    internal static RepeatedField<int> Taken(Player player, bool isNormal) => isNormal ? player.Data.PassCardData.NoneRewardIds : player.Data.PassCardData.IapRewardIds;
}

sealed class ReceivePassCardQuest : Handler<C2SReceivePassCardQuest, S2CReceivePassCardQuest>
{
    protected override S2CReceivePassCardQuest Answer(Call call, C2SReceivePassCardQuest request)
    {
        var (player, quests) = (call.Player, call.Player.Data.PassCardData.Quest);
        Call.Require(player.IsOpen(SystemUnLockType.PassCard), reason: "there is no pass yet");
        var task = TableMgr.Tables.TbPassCardQuest.GetOrDefault(request.Id) ?? throw new Refusal(ErrorCode.Error, $"there is no task {request.Id}");
        var state = quests[task.Id];
        Call.Require(PassSeason.IsFor(player, task), ErrorCode.PassCardPremiumNoPurchase);
        Call.Require(!state.IsReceive, ErrorCode.PassCardRewardReceived);
        Call.Require(state.Assignments >= task.NumRequire, ErrorCode.TaskProgressLimit);
        state.IsReceive = true;
        var got = player.Bag.Add([task.Reward]);
        got.Add(PassSeason.OpenChests(player));
        return new() { Quest = { quests }, DropDatas = { got.Gains } };
    }

    /// <summary>Another day may have begun since.</summary>
    protected override S2CReceivePassCardQuest Repeated(Player player, S2CReceivePassCardQuest reply)
    {
        reply.Quest.Clear();
        reply.Quest.Add(player.Data.PassCardData.Quest);
        return reply;
    }
}

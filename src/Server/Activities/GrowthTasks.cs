namespace Halvost.Server;

/// <summary>The path of growth: its steps count from a character's first day, and are claimed one after the other.</summary>
sealed class GrowthTasks : TaskTable
{
    static MoxiGrowUpData Data(Player player) => player.Data.MoxiGrowUpData;

    protected override IEnumerable<CountedTask> Tasks(Player player) => TableMgr.Tables.TbAssignmentGrowUp.DataList.Select(step =>
        new CountedTask(step.Id, step.TaskActionType, step.NumRequire, IsLookedUp: step.TaskActionType is TaskActionType.Adverture or TaskActionType.UngradeSlime));

    protected override int Progress(Player player, int key) => Data(player).ProgressMap.GetValueOrDefault(key);
    protected override void SetProgress(Player player, int key, int count) => Data(player).ProgressMap[key] = count;
    protected override IMessage Tell(Player player, IReadOnlyDictionary<int, int> changed) => new S2CMsgMoxiGrowUpAssignmentUpdate { AssignmentStatus = { changed.ToDictionary() } };

    public override string? Command(Call call, GmCmdType type, IReadOnlyList<string> words)
    {
        switch (type)
        {
            case GmCmdType.MoxiGrowUpReset:
                call.Player.Data.MoxiGrowUpData = new();
                return "the path of growth begins anew";
            case GmCmdType.MoxiGrowUpComplete:
                foreach (var step in TableMgr.Tables.TbAssignmentGrowUp.DataList) Data(call.Player).ProgressMap[step.Id] = step.NumRequire;
                return "the path of growth is walked";
            default: return null;
        }
    }
}

sealed class ReceiveMoxiGrowUp : Handler<C2SReceiveMoxiGrowUp, S2CReceiveMoxiGrowUp>
{
    protected override S2CReceiveMoxiGrowUp Answer(Call call, C2SReceiveMoxiGrowUp request)
    {
        var (player, data) = (call.Player, call.Player.Data.MoxiGrowUpData);
        Call.Require(player.IsOpen(SystemUnLockType.MoxiGrowUp), reason: "the path of growth is not open");
        var got = new Receipt();
        foreach (var id in request.Id.Distinct())
        {
            var step = TableMgr.Tables.TbAssignmentGrowUp.GetOrDefault(id) ?? throw new Refusal(ErrorCode.Error, $"there is no step {id}");
            Call.Require(!data.ReceiveIds.Contains(id), ErrorCode.RewardReceived);
            Call.Require(id == data.ReceiveIds.DefaultIfEmpty().Max() + 1, reason: $"step {id} is not the next one");
            Call.Require(data.ProgressMap.GetValueOrDefault(id) >= step.NumRequire, ErrorCode.TaskProgressLimit);
            data.ReceiveIds.Add(id);
            got.Add(player.Bag.Add(step.Reward.DropsId, step.Reward.Num));
        }
        return new() { ReceiveIds = { data.ReceiveIds }, DropDatas = { got.Gains } };
    }
}

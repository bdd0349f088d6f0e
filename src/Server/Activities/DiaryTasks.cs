namespace Halvost.Server;

/// <summary>
/// The diary of the first days. It begins when its system opens, and a page of tasks opens with each date; they count from
/// then on.
/// </summary>
sealed class DiaryTasks : TaskTable
{
    const string name = "diary";
    const int title = 1002039;

    static Diary7Data Data(Player player) => player.Data.Diary7Data;

    internal static bool IsOpen(Player player, int day) =>
        Data(player).StartTime is var start and > 0 && player.Now < DiaryDays.End(start) && DiaryDays.HasCome(start, day, player.Now);

    protected override IEnumerable<CountedTask> Tasks(Player player) => !IsOpen(player, 1) ? [] :
        from task in TableMgr.Tables.TbAssignmentDiary.DataList
        where IsOpen(player, task.Day)
        select new CountedTask(task.Id, task.TaskActionType, task.NumRequire, TaskDeeds.KindOf(task), task.TaskActionType is TaskActionType.Adverture or TaskActionType.Dungeon or TaskActionType.EquipmentLevel);

    protected override int Progress(Player player, int key) => Data(player).ProgressMap.GetValueOrDefault(key);
    protected override void SetProgress(Player player, int key, int count) => Data(player).ProgressMap[key] = count;
    protected override IMessage Tell(Player player, IReadOnlyDictionary<int, int> changed) => new S2CMsgDiary7AssignmentUpdate { AssignmentStatus = { changed.ToDictionary() } };

    public override void Refresh(Player player)
    {
        Begin(player);
        Data(player).StartTime = player.Mend(name, Data(player).StartTime);
        base.Refresh(player);
        if (Data(player).StartTime > 0 && DiaryDays.End(Data(player).StartTime) <= player.Now) PostOffice.SendUnclaimed(player, title, Reached(player));
    }

    static IEnumerable<Earned> Reached(Player player)
    {
        var data = Data(player);
        foreach (var task in TableMgr.Tables.TbAssignmentDiary.DataList)
            if (data.ProgressMap.GetValueOrDefault(task.Id) >= task.NumRequire) yield return new(data.ReceiveAssignmentIds, task.Id, task.Reward);
        foreach (var extra in TableMgr.Tables.TbAssignmentDiaryExtra.DataList)
            if (data.ReceiveAssignmentIds.Count >= extra.Progress) yield return new(data.ReceiveExtraRewardIds, extra.Id, extra.Reward);
    }

    public override void After(Call call, Player player)
    {
        if (Begin(player)) call.PushAfter(new S2CMsgDiary7DataUpdate { Diary7Data = Data(player) }, player);
        base.After(call, player);
    }

    bool Begin(Player player)
    {
        if (Data(player).StartTime > 0 || !player.IsOpen(SystemUnLockType.Diary7)) return false;
        Data(player).StartTime = player.Begin(name, (int)player.Now);
        // Of this day it was told before.
        if (player.Own.HasBeenHere) Did(player, TaskActionType.WeeklyLogins, 1, 0);
        return true;
    }

    public override string? Command(Call call, GmCmdType type, IReadOnlyList<string> words)
    {
        switch (type)
        {
            case GmCmdType.Diary7Complete:
                foreach (var task in TableMgr.Tables.TbAssignmentDiary.DataList) Data(call.Player).ProgressMap[task.Id] = task.NumRequire;
                return "the diary is full";
            case GmCmdType.Diary7Reset:
                call.Player.Data.Diary7Data = new();
                return "the diary begins anew";
            default: return null;
        }
    }
}

sealed class ReceiveDiary7Assignment : Handler<C2SReceiveDiary7Assignment, S2CReceiveDiary7Assignment>
{
    protected override S2CReceiveDiary7Assignment Answer(Call call, C2SReceiveDiary7Assignment request)
    {
        var (player, data, reply) = (call.Player, call.Player.Data.Diary7Data, new S2CReceiveDiary7Assignment());
        var got = new Receipt();
        foreach (var id in request.Ids.Distinct())
        {
            var task = TableMgr.Tables.TbAssignmentDiary.GetOrDefault(id) ?? throw new Refusal(ErrorCode.Error, $"the diary has no task {id}");
            Call.Require(DiaryTasks.IsOpen(player, task.Day), reason: $"day {task.Day} of the diary is not open");
            Call.Require(!data.ReceiveAssignmentIds.Contains(id), ErrorCode.RewardReceived);
            Call.Require(data.ProgressMap.GetValueOrDefault(id) >= task.NumRequire, ErrorCode.TaskProgressLimit);
            data.ReceiveAssignmentIds.Add(id);
            reply.ReceiveAssignmentIds.Add(id);
            got.Add(player.Bag.Add(task.Reward.Id, task.Reward.Num));
        }
        reply.DropDatas.Add(got.Gains);
        return reply;
    }

    /// <summary>The game adds the ids to those that it has from its new snapshot.</summary>
    protected override S2CReceiveDiary7Assignment Repeated(Player player, S2CReceiveDiary7Assignment reply)
    {
        reply.ReceiveAssignmentIds.Clear();
        return reply;
    }
}

sealed class ReceiveDiary7ExtraReward : Handler<C2SReceiveDiary7ExtraReward, S2CReceiveDiary7ExtraReward>
{
    protected override S2CReceiveDiary7ExtraReward Answer(Call call, C2SReceiveDiary7ExtraReward request)
    {
        var (player, data) = (call.Player, call.Player.Data.Diary7Data);
        var extra = TableMgr.Tables.TbAssignmentDiaryExtra.GetOrDefault(request.Id) ?? throw new Refusal(ErrorCode.Error, $"the diary has no extra reward {request.Id}");
        Call.Require(DiaryTasks.IsOpen(player, 1), reason: "the diary is closed");
        Call.Require(!data.ReceiveExtraRewardIds.Contains(extra.Id), ErrorCode.RewardReceived);
        Call.Require(data.ReceiveAssignmentIds.Count >= extra.Progress, ErrorCode.TaskProgressLimit);
        data.ReceiveExtraRewardIds.Add(extra.Id);
        return new() { ReceiveExtraRewardIds = { data.ReceiveExtraRewardIds }, DropDatas = { player.Bag.Add(extra.Reward.Id, extra.Reward.Num).Gains } };
    }
}

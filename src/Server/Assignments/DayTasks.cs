namespace Halvost.Server;

/// <summary>The tasks of the day. They count from its beginning, also before the player can see them.</summary>
sealed class DayTasks : TaskTable
{
    const int withCard = 2;

    static AssignmentDailyData Data(Player player) => player.Data.AssignmentDailyData;

    protected override IEnumerable<CountedTask> Tasks(Player player) => TableMgr.Tables.TbAssignmentDay.DataList.Select(task =>
        new CountedTask(task.Id, task.TaskActionType, task.NumRequire, task.TaskActionType == TaskActionType.Dungeon ? (int)task.StageType : null));

    protected override int Progress(Player player, int key) => Data(player).ProgressMap.GetValueOrDefault(key);
    protected override void SetProgress(Player player, int key, int count) => Data(player).ProgressMap[key] = count;
    protected override IMessage Tell(Player player, IReadOnlyDictionary<int, int> changed) => new S2CMsgMainAssignmentUpdate { AssignmentStatus = { changed.ToDictionary() } };

    public override void NewDay(Player player, BegunDay day) => Clear(player);

    static void Clear(Player player)
    {
        Data(player).ProgressMap.Clear();
        Data(player).ReceiveIds.Clear();
    }

    public override string? Command(Call call, GmCmdType type, IReadOnlyList<string> words)
    {
        switch (type)
        {
            case GmCmdType.AssignmentDailyReset:
                Clear(call.Player);
                return "the tasks of the day begin anew";
            case GmCmdType.AssignmentDailyComplete:
                foreach (var task in TableMgr.Tables.TbAssignmentDay.DataList) Data(call.Player).ProgressMap[task.Id] = task.NumRequire;
                return "the tasks of the day are done";
            default: return null;
        }
    }

    /// <summary>The tasks that a request claims, each once, taken down as claimed. Refuses those that are not to be had.</summary>
    internal static IEnumerable<T> Claim<T>(Player player, RepeatedField<int> ids, Func<int, T?> find, RepeatedField<int> claimed, MapField<int, int> progress, bool hasCard) where T : class, IDayTask
    {
        foreach (var id in ids.Distinct())
        {
            var task = find(id) ?? throw new Refusal(ErrorCode.Error, $"there is no task {id}");
            Call.Require(task.Condition == SystemUnLockType.None || player.IsOpen(task.Condition), reason: $"task {id} belongs to {task.Condition}, which is locked");
            Call.Require(!claimed.Contains(id), ErrorCode.RewardReceived);
            Call.Require(progress.GetValueOrDefault(id) >= task.NumRequire, ErrorCode.TaskProgressLimit);
            Call.Require(task.ReceiveType != withCard || hasCard, reason: $"task {id} needs the card");
            claimed.Add(id);
            yield return task;
        }
    }
}

sealed class ReceiveAssignmentDaily : Handler<C2SReceiveAssignmentDaily, S2CReceiveAssignmentDaily>
{
    protected override S2CReceiveAssignmentDaily Answer(Call call, C2SReceiveAssignmentDaily request)
    {
        var (player, data) = (call.Player, call.Player.Data.AssignmentDailyData);
        Call.Require(player.IsOpen(SystemUnLockType.DailyQuest), reason: "there are no tasks of the day yet");
        var got = new Receipt();
        foreach (var task in DayTasks.Claim(player, request.Id, TableMgr.Tables.TbAssignmentDay.GetOrDefault, data.ReceiveIds, data.ProgressMap, ShopLimits.HasWeekCard(player.Data.ShopData)))
        {
            got.Add(player.Bag.Add(task.Reward.DropsId, task.Reward.Num));
            player.Did(TaskActionType.DayTask);
        }
        return new() { ReceiveIds = { data.ReceiveIds }, DropDatas = { got.Gains } };
    }

    /// <summary>Another day may have begun since.</summary>
    protected override S2CReceiveAssignmentDaily Repeated(Player player, S2CReceiveAssignmentDaily reply)
    {
        reply.ReceiveIds.Clear();
        reply.ReceiveIds.Add(player.Data.AssignmentDailyData.ReceiveIds);
        return reply;
    }
}

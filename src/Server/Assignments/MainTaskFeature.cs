namespace Halvost.Server;

/// <summary>The main task: one after the other, each counted from the moment it begins.</summary>
sealed class MainTaskFeature : Feature
{
    public override void Create(Player player) => player.Data.AssignmentData = new() { CurId = TableMgr.Tables.TbAssignment.DataList.FirstOrDefault()?.Id ?? 0 };

    public override void Did(Player player, TaskActionType action, int times, int kind)
    {
        if (Current(player) is not { } task || !MainTask.IsAbout(task, action, kind)) return;
        var data = player.Data.AssignmentData;
        data.Progress = Math.Min(task.NumRequire, data.Progress + times);
    }

    internal static CfgAssignment? Current(Player player) => TableMgr.Tables.TbAssignment.GetOrDefault(player.Data.AssignmentData.CurId);

    /// <summary>The next id is the next task; past the last one there is none.</summary>
    internal static void Next(Player player)
    {
        player.Data.AssignmentData = new() { CurId = player.Data.AssignmentData.CurId + 1 };
        Look(player);
    }

    public override void Refresh(Player player)
    {
        Look(player);
        player.Own.ToldTask = player.Data.AssignmentData.Progress;
    }

    public override void After(Call call, Player player)
    {
        Look(player);
        var data = player.Data.AssignmentData;
        if (player.Own.ToldTask == data.Progress) return;
        player.Own.ToldTask = data.Progress;
        call.PushAfter(new S2CMsgAssignmentUpdate { AssignmentData = data.Clone() }, player);
    }

    /// <summary>Some tasks ask how far something is, not how often it was done; it may have been there before.</summary>
    static void Look(Player player)
    {
        if (Current(player) is not { } task) return;
        // Whoever has spent his crystals already would be stuck if levels of heroes were counted.
        var reached = Reached.Of(player, task.TaskActionType, task.TaskActionType == TaskActionType.Dungeon ? (int)task.StageType : (int)task.EquipmentType, task.EnhancePos);
        var data = player.Data.AssignmentData;
        if (reached is { } value) data.Progress = Math.Max(data.Progress, Math.Min(task.NumRequire, value));
    }
}

public sealed partial class Memory
{
    /// <summary>Progress of the main task that the game has heard of.</summary>
    public int ToldTask { get; set; }
}

sealed class ReceiveAssignment : Handler<C2SReceiveAssignment, S2CReceiveAssignment>
{
    protected override S2CReceiveAssignment Answer(Call call, C2SReceiveAssignment request)
    {
        var player = call.Player;
        Call.Require(request.Id == player.Data.AssignmentData.CurId, ErrorCode.RewardReceived);
        var task = MainTaskFeature.Current(player) ?? throw new Refusal(ErrorCode.Error, "there is no task");
        Call.Require(player.Data.AssignmentData.Progress >= task.NumRequire, ErrorCode.TaskProgressLimit);
        var got = player.Bag.Add(task.Reward.DropsId, task.Reward.Num);
        MainTaskFeature.Next(player);
        player.Own.ToldTask = player.Data.AssignmentData.Progress;
        return new() { AssignmentData = player.Data.AssignmentData, DropDatas = { got.Gains } };
    }
}

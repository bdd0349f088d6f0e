using System.Text.Json.Serialization;

namespace Halvost.Server;

/// <summary>A task as the counter sees it.</summary>
/// <param name="Key">Under which its progress is kept.</param>
/// <param name="Kind">Of what the deed must be done; null where anything counts.</param>
/// <param name="IsLookedUp">It asks how far the player is (<see cref="Reached"/>), not how often he did something.</param>
readonly record struct CountedTask(int Key, TaskActionType Action, int Goal, int? Kind = null, bool IsLookedUp = false);

/// <summary>
/// A table whose tasks count what players do. It names its tasks and keeps their progress; everything else is done here:
/// deeds that <see cref="Player.Did"/> tells move the tasks up to their goal, and the game hears of what has changed.
/// </summary>
abstract class TaskTable : Feature
{
    /// <summary>Those that count for the player now.</summary>
    protected abstract IEnumerable<CountedTask> Tasks(Player player);

    protected abstract int Progress(Player player, int key);
    protected abstract void SetProgress(Player player, int key, int count);

    /// <summary>The push that tells the game.</summary>
    /// <param name="changed">New progress by key.</param>
    protected abstract IMessage Tell(Player player, IReadOnlyDictionary<int, int> changed);

    public override void Did(Player player, TaskActionType action, int times, int kind)
    {
        foreach (var task in Tasks(player))
        {
            if (task.IsLookedUp || TaskDeeds.DeedOf(task.Action) != action || task.Kind is { } wanted && wanted != kind) continue;
            Move(player, task, Progress(player, task.Key) + (long)times);
        }
    }

    void Move(Player player, CountedTask task, long count)
    {
        var now = Progress(player, task.Key);
        if (now >= task.Goal || count <= now) return;
        var next = (int)Math.Min(task.Goal, count);
        SetProgress(player, task.Key, next);
        Changed(player)[task.Key] = next;
    }

    protected void Look(Player player)
    {
        foreach (var task in Tasks(player))
            if (task.IsLookedUp && Reached.Of(player, task.Action, task.Kind ?? 0) is { } reached) Move(player, task, reached);
    }

    public override void Refresh(Player player) => Look(player);

    public override void After(Call call, Player player)
    {
        Look(player);
        if (!player.Own.ChangedTasks.Remove(this, out var changed)) return;
        call.PushAfter(Tell(player, changed), player);
    }

    Dictionary<int, int> Changed(Player player)
    {
        if (!player.Own.ChangedTasks.TryGetValue(this, out var changed)) player.Own.ChangedTasks[this] = changed = [];
        return changed;
    }
}

public sealed partial class Memory
{
    /// <summary>What the running request has moved. Goes with the rest when the request is undone.</summary>
    [JsonIgnore] internal Dictionary<Feature, Dictionary<int, int>> ChangedTasks { get; } = [];
}

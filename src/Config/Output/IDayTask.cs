namespace Cfg.Output;

/// <summary>A task of every day, at home or in the mine.</summary>
public interface IDayTask
{
    int Id { get; }
    TaskActionType TaskActionType { get; }
    SystemUnLockType Condition { get; }
    int ReceiveType { get; }
    StageType StageType { get; }
    int NumRequire { get; }
    int Localization { get; }
    Drops Reward { get; }
}

public static class DayTaskExt
{
    /// <summary>The key under which progress is counted.</summary>
    public static int GetSaveTaskId(this IDayTask task) =>
        task.TaskActionType == TaskActionType.Dungeon ? task.TaskActionType.GetSaveTaskId(task.StageType) : task.TaskActionType.GetSaveTaskId();
}

/*
 * Defines a task and derives the key of its progress from the action, so rows with the same action
 * share a key unless that action is Dungeon.
 */
namespace Cfg.Output;

[Table]
public sealed partial record CfgAssignmentDay : TableRecordBase
{
    public int Id { get; init; }
    public TaskActionType TaskActionType { get; init; }
    public SystemUnLockType Condition { get; init; }
    public int ReceiveType { get; init; }
    /// <summary>
    /// Enters the progress key only for Dungeon, which keeps its stage types apart.
    /// </summary>
    public StageType StageType { get; init; }
    public int NumRequire { get; init; }
    [Text] public int Localization { get; init; }
    public Drops Reward { get; init; } = new();

    /// <summary>The key under which progress is counted.</summary>
    public int GetSaveTaskId() => TaskActionType == TaskActionType.Dungeon
        ? TaskActionType.GetSaveTaskId(StageType)
        : TaskActionType.GetSaveTaskId();
}

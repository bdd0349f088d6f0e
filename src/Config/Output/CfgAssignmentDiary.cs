/*
 * Implements ITask as CfgAssignment does, so code written against that interface can take both.
 */
namespace Cfg.Output;

/// <summary>A task of the seven-day diary.</summary>
[Table]
public sealed partial record CfgAssignmentDiary : TableRecordBase, ITask
{
    public int Id { get; init; }
    public int Day { get; init; }
    public int NumRequire { get; init; }
    public TaskActionType TaskActionType { get; init; }
    public EquipmentType EquipmentType { get; init; }
    public StatsType StatsType { get; init; }
    public PropsType PropsType { get; init; }
    public StageType StageType { get; init; }
    /// <summary>
    /// A single Item, where CfgAssignment holds Drops, so the two rewards differ in type.
    /// </summary>
    public Item Reward { get; init; } = new();
    public LockCfg LockCfg { get; init; } = new();
}

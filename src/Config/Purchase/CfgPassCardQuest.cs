using Cfg.Output;

namespace Cfg.Purchase;

/// <summary>A task that brings pass experience.</summary>
[Table]
public sealed partial record CfgPassCardQuest : TableRecordBase, ITask
{
    public int Id { get; init; }
    public LockCfg LockCfg { get; init; } = new();
    public TaskLimitType TaskLimitType { get; init; }
    public PassCardType ReceiveType { get; init; }
    public int NumRequire { get; init; }
    public TaskActionType TaskActionType { get; init; }
    public EquipmentType EquipmentType { get; init; }
    public StatsType StatsType { get; init; }
    public PropsType PropsType { get; init; }
    public StageType StageType { get; init; }
    public Item Reward { get; init; } = new();
}

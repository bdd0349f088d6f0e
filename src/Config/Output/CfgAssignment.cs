namespace Cfg.Output;

/// <summary>A task of the main line; the next id is the next task.</summary>
[Table]
public sealed partial record CfgAssignment : TableRecordBase, ITask
{
    public int Id { get; init; }
    /// <summary>For Adverture the id of the stage to reach.</summary>
    public int NumRequire { get; init; }
    public TaskActionType TaskActionType { get; init; }
    public EquipmentType EquipmentType { get; init; }
    /// <summary>Counted from 0.</summary>
    public int EnhancePos { get; init; }
    public PropsType PropsType { get; init; }
    public StageType StageType { get; init; }
    public Drops Reward { get; init; } = new();
}

namespace Cfg.Output;

[Table]
public sealed partial record CfgAssignment : TableRecordBase
{
    public int Id { get; init; }
    public int NumRequire { get; init; }
    public TaskActionType TaskActionType { get; init; }
    public EquipmentType EquipmentType { get; init; }
    public int EnhancePos { get; init; }
    public PropsType PropsType { get; init; }
    public StageType StageType { get; init; }
    public Drops Reward { get; init; } = new();
}

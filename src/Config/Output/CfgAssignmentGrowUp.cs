namespace Cfg.Output;

/// <summary>A task of the growth event, claimed one after the other.</summary>
[Table]
public sealed partial record CfgAssignmentGrowUp : TableRecordBase
{
    public int Id { get; init; }
    public LockCfg LockCfg { get; init; } = new();
    public TaskActionType TaskActionType { get; init; }
    public int NumRequire { get; init; }
    [Text] public int Localization { get; init; }
    public Drops Reward { get; init; } = new();
}

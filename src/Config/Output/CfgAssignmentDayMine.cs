namespace Cfg.Output;

/// <summary>A daily task of the mine.</summary>
[Table]
public sealed partial record CfgAssignmentDayMine : TableRecordBase, IDayTask
{
    /// <summary>Must be the key under which progress is counted, see GetSaveTaskId.</summary>
    public int Id { get; init; }
    public TaskActionType TaskActionType { get; init; }
    public SystemUnLockType Condition { get; init; }
    /// <summary>1 by an ad, 2 with the VIP card, else freely.</summary>
    public int ReceiveType { get; init; }
    public StageType StageType { get; init; }
    public int NumRequire { get; init; }
    /// <summary>{0} is the progress, {1} the goal; a bar shows both.</summary>
    [Text] public int Localization { get; init; }
    public Drops Reward { get; init; } = new();
}

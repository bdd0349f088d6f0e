namespace Cfg.Global;

/// <summary>The picture of a task of the main line.</summary>
[Table(KeyFields = 2)]
public sealed partial record CfgAssignmentIcon : TableRecordBase
{
    public TaskActionType TaskActionType { get; init; }
    public string Type2 { get; init; } = "";
    [Asset] public string IconPath { get; init; } = "";
}

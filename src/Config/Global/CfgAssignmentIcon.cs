namespace Cfg.Global;

[Table(KeyFields = 2)]
public sealed partial record CfgAssignmentIcon : TableRecordBase
{
    public TaskActionType TaskActionType { get; init; }
    public string Type2 { get; init; } = "";
    [Asset] public string IconPath { get; init; } = "";
}

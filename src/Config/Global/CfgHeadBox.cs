namespace Cfg.Global;

/// <summary>Frames to choose from, for the server.</summary>
[Table]
public sealed partial record CfgHeadBox : TableRecordBase
{
    public int Id { get; init; }
    [Asset] public string ResPath { get; init; } = "";
}

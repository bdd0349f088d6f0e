namespace Cfg.Global;

[Table]
public sealed partial record CfgPlayerTitle : TableRecordBase
{
    public int Id { get; init; }
    [Asset] public string ResPath { get; init; } = "";
}

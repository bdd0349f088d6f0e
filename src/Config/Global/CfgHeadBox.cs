namespace Cfg.Global;

[Table]
public sealed partial record CfgHeadBox : TableRecordBase
{
    public int Id { get; init; }
    [Asset] public string ResPath { get; init; } = "";
}

namespace Cfg.Global;

[Table]
public sealed partial record CfgName : TableRecordBase
{
    public int Id { get; init; }
    [Text] public int First { get; init; }
    [Text] public int Last { get; init; }
}

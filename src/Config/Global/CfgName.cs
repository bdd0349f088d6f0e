namespace Cfg.Global;

/// <summary>Two halves of random nicknames; each name takes them from two rows.</summary>
[Table]
public sealed partial record CfgName : TableRecordBase
{
    public int Id { get; init; }
    [Text] public int First { get; init; }
    [Text] public int Last { get; init; }
}

namespace Cfg.Global;

/// <summary>The badge of a title. Its id is that of its item, and the item's Index.</summary>
[Table]
public sealed partial record CfgPlayerTitle : TableRecordBase
{
    public int Id { get; init; }
    [Asset] public string ResPath { get; init; } = "";
}

namespace Cfg;

[Value]
public sealed partial record MineGrid : TableRecordBase
{
    public MineType MineType { get; init; }
    public Interval Interval { get; init; } = new();
    public Drops Item { get; init; } = new();
    [Asset] public string TexPath { get; init; } = "";
}

namespace Cfg.Gameplay;

/// <summary>A layer of the mine, for the server.</summary>
[Table]
public sealed partial record CfgMine : TableRecordBase
{
    public int Id { get; init; }
    public Interval Depth { get; init; } = new();
    public List<MineGrid> MineGrids { get; init; } = [];
}

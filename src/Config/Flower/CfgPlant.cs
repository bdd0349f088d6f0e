namespace Cfg.Flower;

/// <summary>A plant and its harvest.</summary>
[Table]
public sealed partial record CfgPlant : TableRecordBase
{
    public int Id { get; init; }
    public PropsType Flowers { get; init; }
    public RarityType Rarity { get; init; }
    public List<Drops> FlowerDrops { get; init; } = [];
    public Drops ExpDrops { get; init; } = new();
    [Text] public int Name { get; init; }
    [Asset] public string ResPath { get; init; } = "";
    [Asset] public string SkeletonPath { get; init; } = "";
}

namespace Cfg.Flower;

[Table]
public sealed partial record CfgSeed : TableRecordBase
{
    public int Id { get; init; }
    public PropsType Seed { get; init; }
    public RarityType Rarity { get; init; }
    public List<SummonPossibility> SummonPossibilities { get; init; } = [];
    public List<RarityType> Plant { get; init; } = [];
    public List<int> GrowTime { get; init; } = [];
    [Text] public int Name { get; init; }
}

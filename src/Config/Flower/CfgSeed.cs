namespace Cfg.Flower;

/// <summary>A seed. Three lists go together: chance, plant and time.</summary>
[Table]
public sealed partial record CfgSeed : TableRecordBase
{
    public int Id { get; init; }
    public PropsType Seed { get; init; }
    public RarityType Rarity { get; init; }
    /// <summary>In ten-thousandths.</summary>
    public List<SummonPossibility> SummonPossibilities { get; init; } = [];
    public List<RarityType> Plant { get; init; } = [];
    /// <summary>In seconds.</summary>
    public List<int> GrowTime { get; init; } = [];
    [Text] public int Name { get; init; }
}

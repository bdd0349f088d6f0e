namespace Cfg.Flower;

/// <summary>Rewards of the farm's ranking down to a rank; -1 for all others.</summary>
[Table]
public sealed partial record CfgGreenHouseRankReward : TableRecordBase
{
    public int Id { get; init; }
    public List<Item> Rewards { get; init; } = [];
}

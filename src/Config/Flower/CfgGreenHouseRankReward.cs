namespace Cfg.Flower;

[Table]
public sealed partial record CfgGreenHouseRankReward : TableRecordBase
{
    public int Id { get; init; }
    public List<Item> Rewards { get; init; } = [];
}

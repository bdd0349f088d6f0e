namespace Cfg.Arena;

[Table]
public sealed partial record CfgRankArenaReward : TableRecordBase
{
    public int Id { get; init; }
    public List<Item> Rewards { get; init; } = [];
}

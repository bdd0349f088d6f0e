namespace Cfg.Arena;

/// <summary>Arena rewards down to a rank; -1 for all others.</summary>
[Table]
public sealed partial record CfgRankArenaReward : TableRecordBase
{
    public int Id { get; init; }
    public List<Item> Rewards { get; init; } = [];
}

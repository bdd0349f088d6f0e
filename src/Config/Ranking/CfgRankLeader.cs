namespace Cfg.Ranking;

/// <summary>Rewards for the first players to pass a main stage.</summary>
[Table]
public sealed partial record CfgRankLeader : TableRecordBase
{
    public int Stage { get; init; }
    public int LeaderLimit { get; init; }
    public Item LeaderReward { get; init; } = new();
    public List<Item> AllReward { get; init; } = [];
    [Text] public int LabelName { get; init; }
    [Asset] public string ItemBgPath { get; init; } = "";
    [Asset] public string ItemLabelPath { get; init; } = "";
}

namespace Cfg.Battle;

/// <summary>A rule that changes the stats of one side in a dungeon.</summary>
[Table]
public sealed partial record CfgDungeonEffect : TableRecordBase
{
    public int Id { get; init; }
    [Text] public int Name { get; init; }
    /// <summary>Takes three percentages.</summary>
    [Text] public int Dsc { get; init; }
    public int Exclusion { get; init; }
    public List<StageStatsAdd> AttackerEffects { get; init; } = [];
    public List<StageStatsAdd> EnemyEffects { get; init; } = [];
    [Asset] public string Bg { get; init; } = "";
}

namespace Cfg.Battle;

/// <summary>A level of the gem dungeon: one enemy a wave.</summary>
[Table]
public sealed partial record CfgGemStage : TableRecordBase
{
    public int Id { get; init; }
    [IdOf(typeof(CfgScene))] public int SceneId { get; init; }
    /// <summary>Taken in turn.</summary>
    [IdOf(typeof(CfgUnitStyle))] public List<int> EnemyStyles { get; init; } = [];
    /// <summary>One for each wave.</summary>
    [IdOf(typeof(CfgEnemyStats))] public List<int> EnemyStats { get; init; } = [];
    public List<Item> FirstRewards { get; init; } = [];
    public Item ClearReward { get; init; } = new();
    public List<Drops> ClearRewardEx { get; init; } = [];
    [IdOf(typeof(CfgDungeonEffect))] public List<int> StageEffects { get; init; } = [];
    public int WaveStart { get; init; }
    public int WaveGap { get; init; }
    public string Name { get; init; } = "";
}

namespace Cfg.Battle;

/// <summary>The trait dungeon: one boss, stronger with every wave.</summary>
[Table(KeyFields = 0)]
public sealed partial record CfgTraitStage : TableRecordBase
{
    public Item DailyItem { get; init; } = new();
    public int LimitTime { get; init; }
    [IdOf(typeof(CfgScene))] public int SceneId { get; init; }
    public int WaveStart { get; init; }
    [IdOf(typeof(CfgUnitStyle))] public int BossStyle { get; init; }
    public float SleepTime { get; init; }
    public float TransTime { get; init; }
    public int StageEffectsNum { get; init; }
    [IdOf(typeof(CfgDungeonEffect))] public List<int> StageEffects { get; init; } = [];
    /// <summary>One for each wave.</summary>
    [IdOf(typeof(CfgEnemyStats))] public List<int> StatsIds { get; init; } = [];
    public List<Item> ClearReward { get; init; } = [];
    public List<List<Drops>> ClearRewardEx { get; init; } = [];
    /// <summary>By the worst rank that still gets them.</summary>
    public Dictionary<int, List<Item>> RankRewards { get; init; } = new();
}

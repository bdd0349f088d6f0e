namespace Cfg.Battle;

/// <summary>The relic dungeon.</summary>
[Table(KeyFields = 0)]
public sealed partial record CfgRelicStage : TableRecordBase
{
    public int LimitTime { get; init; }
    /// <summary>As many as there are levels.</summary>
    [IdOf(typeof(CfgScene))] public List<int> SceneIds { get; init; } = [];
    public int WaveCount { get; init; }
    public int WaveStart { get; init; }
    public int WaveGap { get; init; }
    [IdOf(typeof(CfgEnemyModel))] public List<int> BuildingModels { get; init; } = [];
    [IdOf(typeof(CfgEnemyModel))] public List<int> EnemyModels { get; init; } = [];
    public int EnemyCount { get; init; }
    /// <summary>Of level 1; the next levels use the next ids.</summary>
    [IdOf(typeof(CfgEnemyStats))] public int StartStatsId { get; init; }
    [Ref(typeof(CfgProps))] public int DropPropsId { get; init; }
    /// <summary>One for each level.</summary>
    public List<BigInteger> Drops { get; init; } = [];
}

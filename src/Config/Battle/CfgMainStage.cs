namespace Cfg.Battle;

/// <summary>A stage of the main line. Ids run from 1 without gaps.</summary>
[Table]
public sealed partial record CfgMainStage : TableRecordBase
{
    public int Id { get; init; }
    [Text] public int Name { get; init; }
    public StageDegree StageDegree { get; init; }
    public int Chapter { get; init; }
    public int Level { get; init; }
    /// <summary>Number of enemies in a wave: the sum of Nnumbers.</summary>
    public int WaveNum { get; init; }
    /// <summary>How many of each entry of Enemies.</summary>
    public List<int> Nnumbers { get; init; } = [];
    public List<LayerEnemies> Enemies { get; init; } = [];
    [Ref(typeof(CfgEnemyModel))] public int BossModel { get; init; }
    [Ref(typeof(CfgScene))] public int SceneId { get; init; }
    [Ref(typeof(CfgEnemyStats))] public int EnemyBaseStats { get; init; }
    [Ref(typeof(CfgEnemyStats))] public int BossStats { get; init; }
    public List<Drops> BossDrops { get; init; } = [];
    /// <summary>For every enemy.</summary>
    public BigInteger CoinDrop { get; init; }
    /// <summary>Waves before the boss.</summary>
    public int WaveCount { get; init; }
    public int WaveStart { get; init; }
    public int WaveGap { get; init; }
}

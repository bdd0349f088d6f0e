using System.Numerics;

namespace Cfg.Battle;

[Table]
public sealed partial record CfgMainStage : TableRecordBase
{
    public int Id { get; init; }
    [Text] public int Name { get; init; }
    public StageDegree StageDegree { get; init; }
    public int Chapter { get; init; }
    public int Level { get; init; }
    public int WaveNum { get; init; }
    public List<int> Nnumbers { get; init; } = [];
    public List<LayerEnemies> Enemies { get; init; } = [];
    [Ref(typeof(CfgEnemyModel))] public int BossModel { get; init; }
    [Ref(typeof(CfgScene))] public int SceneId { get; init; }
    [Ref(typeof(CfgEnemyStats))] public int EnemyBaseStats { get; init; }
    [Ref(typeof(CfgEnemyStats))] public int BossStats { get; init; }
    public List<Drops> BossDrops { get; init; } = [];
    public BigInteger CoinDrop { get; init; }
    public int WaveCount { get; init; }
    public int WaveStart { get; init; }
    public int WaveGap { get; init; }
}

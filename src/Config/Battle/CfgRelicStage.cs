using System.Numerics;
using Cfg.Global;

namespace Cfg.Battle;

[Table(KeyFields = 0)]
public sealed partial record CfgRelicStage : TableRecordBase
{
    public int LimitTime { get; init; }
    [IdOf(typeof(CfgScene))] public List<int> SceneIds { get; init; } = [];
    public int WaveCount { get; init; }
    public int WaveStart { get; init; }
    public int WaveGap { get; init; }
    [IdOf(typeof(CfgEnemyModel))] public List<int> BuildingModels { get; init; } = [];
    [IdOf(typeof(CfgEnemyModel))] public List<int> EnemyModels { get; init; } = [];
    public int EnemyCount { get; init; }
    [IdOf(typeof(CfgEnemyStats))] public int StartStatsId { get; init; }
    [Ref(typeof(CfgProps))] public int DropPropsId { get; init; }
    public List<BigInteger> Drops { get; init; } = [];
}

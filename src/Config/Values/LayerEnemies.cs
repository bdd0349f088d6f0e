using Cfg.Battle;

namespace Cfg;

[Value]
public sealed partial record LayerEnemies : TableRecordBase
{
    [Ref(typeof(CfgEnemyModel))] public List<int> List { get; init; } = [];
}

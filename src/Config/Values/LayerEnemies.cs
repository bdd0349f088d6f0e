namespace Cfg;

/// <summary>The kinds of enemy of which each one of a group is drawn.</summary>
[Value]
public sealed partial record LayerEnemies : TableRecordBase
{
    [Ref(typeof(CfgEnemyModel))] public List<int> List { get; init; } = [];
}

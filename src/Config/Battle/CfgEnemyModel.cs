namespace Cfg.Battle;

[Table]
public sealed partial record CfgEnemyModel : TableRecordBase
{
    public int Id { get; init; }
    [Ref(typeof(CfgUnitStyle))] public int UnitStyle { get; init; }
    public Dictionary<StatsType, int> StatsRatio { get; init; } = new();
}

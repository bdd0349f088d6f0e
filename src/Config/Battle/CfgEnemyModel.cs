namespace Cfg.Battle;

/// <summary>A kind of enemy: a look, and how it differs from the stats of its stage.</summary>
[Table]
public sealed partial record CfgEnemyModel : TableRecordBase
{
    public int Id { get; init; }
    [Ref(typeof(CfgUnitStyle))] public int UnitStyle { get; init; }
    /// <summary>In ten-thousandths; stats that are not named stay.</summary>
    public Dictionary<StatsType, int> StatsRatio { get; init; } = new();
}

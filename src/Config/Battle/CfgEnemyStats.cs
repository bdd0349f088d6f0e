namespace Cfg.Battle;

/// <summary>A set of stats for enemies.</summary>
[Table]
public sealed partial record CfgEnemyStats : TableRecordBase
{
    public int Id { get; init; }
    /// <summary>MS is negative: its sign is the side to which the enemy faces.</summary>
    public List<StatsValue> Stats { get; init; } = [];
    public bool IsBoss { get; init; }
}

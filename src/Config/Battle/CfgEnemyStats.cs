namespace Cfg.Battle;

[Table]
public sealed partial record CfgEnemyStats : TableRecordBase
{
    public int Id { get; init; }
    public List<StatsValue> Stats { get; init; } = [];
    public bool IsBoss { get; init; }
}

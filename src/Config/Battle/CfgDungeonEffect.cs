namespace Cfg.Battle;

[Table]
public sealed partial record CfgDungeonEffect : TableRecordBase
{
    public int Id { get; init; }
    [Text] public int Name { get; init; }
    [Text] public int Dsc { get; init; }
    public int Exclusion { get; init; }
    public List<StageStatsAdd> AttackerEffects { get; init; } = [];
    public List<StageStatsAdd> EnemyEffects { get; init; } = [];
    [Asset] public string Bg { get; init; } = "";
}

namespace Cfg.Battle;

[Table]
public sealed partial record CfgGemStage : TableRecordBase
{
    public int Id { get; init; }
    [IdOf(typeof(CfgScene))] public int SceneId { get; init; }
    [IdOf(typeof(CfgUnitStyle))] public List<int> EnemyStyles { get; init; } = [];
    [IdOf(typeof(CfgEnemyStats))] public List<int> EnemyStats { get; init; } = [];
    public List<Item> FirstRewards { get; init; } = [];
    public Item ClearReward { get; init; } = new();
    public List<Drops> ClearRewardEx { get; init; } = [];
    [IdOf(typeof(CfgDungeonEffect))] public List<int> StageEffects { get; init; } = [];
    public int WaveStart { get; init; }
    public int WaveGap { get; init; }
    public string Name { get; init; } = "";
}

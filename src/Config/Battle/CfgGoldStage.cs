/*
 * Holds one level per row as plain data; the order of its init properties is the byte order of the
 * table file, so moving, adding or removing one means the file must be written anew.
 */
namespace Cfg.Battle;

/// <summary>A level of the gold dungeon: one boss.</summary>
[Table]
public sealed partial record CfgGoldStage : TableRecordBase
{
    public int Id { get; init; }
    [IdOf(typeof(CfgScene))] public int SceneId { get; init; }
    [IdOf(typeof(CfgEnemyStats))] public int BossStats { get; init; }
    [IdOf(typeof(CfgUnitStyle))] public int BossStyle { get; init; }
    public List<Item> FirstRewards { get; init; } = [];
    public Drops ClearReward { get; init; } = new();
    public List<Drops> ClearRewardEx { get; init; } = [];
    [IdOf(typeof(CfgDungeonEffect))] public List<int> StageEffects { get; init; } = [];
    public int WaveStart { get; init; }
    public string Name { get; init; } = "";
}

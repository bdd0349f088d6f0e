namespace Cfg.Guild;

/// <summary>The guild's fight against the dragon. Lists have an entry for each of its levels.</summary>
[Table(KeyFields = 0)]
public sealed partial record CfgDragonFight : TableRecordBase
{
    [IdOf(typeof(CfgShopItem))] public int PassShopId { get; init; }
    [IdOf(typeof(CfgShopItem))] public List<int> PackIds { get; init; } = [];
    public int Duration { get; init; }
    public int FreeFightNum { get; init; }
    public int LimitTime { get; init; }
    [IdOf(typeof(CfgScene))] public int SceneId { get; init; }
    public int WaveStart { get; init; }
    [IdOf(typeof(CfgUnitStyle))] public int BossStyle { get; init; }
    public List<Item> FightRewards { get; init; } = [];
    public List<Item> PassFreeRewards { get; init; } = [];
    public List<List<Item>> PassAdvRewards { get; init; } = [];
    /// <summary>By the week's set of effects, then by level.</summary>
    [IdOf(typeof(CfgDungeonEffect))] public List<List<List<int>>> StageEffects { get; init; } = [];
    [IdOf(typeof(CfgEnemyStats))] public List<int> StatsIds { get; init; } = [];
    /// <summary>By the worst rank that still gets them.</summary>
    public Dictionary<int, List<Item>> RankRewards { get; init; } = new();
}

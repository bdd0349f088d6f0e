namespace Cfg.Ranking;

/// <summary>A contest with rewards for rank and score.</summary>
[Table]
public sealed partial record CfgTopRankingActivity : TableRecordBase
{
    public RankActivity Type { get; init; }
    [Text] public int Name { get; init; }
    [Text] public int ScoreName { get; init; }
    [Text] public int Desc { get; init; }
    [Text] public int TaskDesc { get; init; }
    public int Time { get; init; }
    /// <summary>By the worst rank that still gets them.</summary>
    public Dictionary<int, List<Item>> RankRewards { get; init; } = new();
    public List<List<Item>> TaskRoundRewards { get; init; } = [];
    /// <summary>For each round, by the score to reach. A score stands only once.</summary>
    public List<Dictionary<int, List<Item>>> TaskRewards { get; init; } = [];
    /// <summary>Shop items and how often each can be bought.</summary>
    [IdOf(typeof(CfgShopItem))] public Dictionary<int, int> Packs { get; init; } = new();
    public bool StyleGreen { get; init; }
    [Asset] public string BannerPath { get; init; } = "";
}

using Cfg.Purchase;

namespace Cfg.Ranking;

[Table]
public sealed partial record CfgTopRankingActivity : TableRecordBase
{
    public RankActivity Type { get; init; }
    [Text] public int Name { get; init; }
    [Text] public int ScoreName { get; init; }
    [Text] public int Desc { get; init; }
    [Text] public int TaskDesc { get; init; }
    public int Time { get; init; }
    public Dictionary<int, List<Item>> RankRewards { get; init; } = new();
    public List<List<Item>> TaskRoundRewards { get; init; } = [];
    public List<Dictionary<int, List<Item>>> TaskRewards { get; init; } = [];
    [IdOf(typeof(CfgShopItem))] public Dictionary<int, int> Packs { get; init; } = new();
    public bool StyleGreen { get; init; }
    [Asset] public string BannerPath { get; init; } = "";
}

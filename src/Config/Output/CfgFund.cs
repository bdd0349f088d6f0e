namespace Cfg.Output;

/// <summary>A fund: rewards for progress, twice for who pays.</summary>
[Table]
public sealed partial record CfgFund : TableRecordBase
{
    public FundType FundType { get; init; }
    [IdOf(typeof(CfgProps))] public int UnlockPropId { get; init; }
    /// <summary>This list and the two of rewards go together.</summary>
    public List<int> RequireNum { get; init; } = [];
    public List<List<Item>> NoneReward { get; init; } = [];
    public List<List<Item>> HighReward { get; init; } = [];
    [IdOf(typeof(CfgShopItem))] public int ShopId { get; init; }
    public string RatioTitle { get; init; } = "";
    [Text] public int Title { get; init; }
    [Text] public int LvTitle { get; init; }
    [Asset] public string ItemBg { get; init; } = "";
    [Asset] public string DetailBg { get; init; } = "";
}

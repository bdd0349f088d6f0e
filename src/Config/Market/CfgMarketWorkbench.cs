namespace Cfg.Market;

/// <summary>A workbench of the shop game. Lists have an entry for each level.</summary>
[Table]
public sealed partial record CfgMarketWorkbench : TableRecordBase
{
    /// <summary>From 0, in the order in which they open.</summary>
    public int Type { get; init; }
    public int UnlockFrontLevel { get; init; }
    public BigInteger UnlockCost { get; init; }
    public List<int> StarLevel { get; init; } = [];
    [Text] public int Name { get; init; }
    public List<int> SiteCount { get; init; } = [];
    public List<int> CreateTime { get; init; } = [];
    public List<BigInteger> Price { get; init; } = [];
    public List<BigInteger> UpgradeCost { get; init; } = [];
}

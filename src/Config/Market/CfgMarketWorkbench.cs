using System.Numerics;

namespace Cfg.Market;

[Table]
public sealed partial record CfgMarketWorkbench : TableRecordBase
{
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

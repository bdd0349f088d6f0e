using System.Numerics;

namespace Cfg.Output;

[Table]
public sealed partial record CfgOfflineReward : TableRecordBase
{
    public int Id { get; init; }
    public BigInteger GoldCollectNum { get; init; }
    public int FreeGem { get; init; }
    public int AdGem { get; init; }
    [IdOf(typeof(CfgActivityChest))] public List<int> ActivityChestId { get; init; } = [];
    public int GoldCollectTime { get; init; }
    public int ItemCollectTime { get; init; }
    public int TimeMax { get; init; }
    public int AdRewardTime { get; init; }
    [IdOf(typeof(CfgAdConfig))] public int AdId { get; init; }

    public BigInteger GoldPerMinute => GoldCollectNum / (GoldCollectTime / 60);
}

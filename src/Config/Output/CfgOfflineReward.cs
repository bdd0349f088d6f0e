namespace Cfg.Output;

/// <summary>Income while away, for all main stages up to this id.</summary>
[Table]
public sealed partial record CfgOfflineReward : TableRecordBase
{
    public int Id { get; init; }
    public BigInteger GoldCollectNum { get; init; }
    /// <summary>With each hour's chests.</summary>
    public int FreeGem { get; init; }
    public int AdGem { get; init; }
    [IdOf(typeof(CfgActivityChest))] public List<int> ActivityChestId { get; init; } = [];
    /// <summary>In seconds: whole minutes, at least one.</summary>
    public int GoldCollectTime { get; init; }
    public int ItemCollectTime { get; init; }
    /// <summary>Seconds after which nothing more is gathered.</summary>
    public int TimeMax { get; init; }
    public int AdRewardTime { get; init; }
    [IdOf(typeof(CfgAdConfig))] public int AdId { get; init; }

    public BigInteger GoldPerMinute => GoldCollectNum / (GoldCollectTime / 60);
}

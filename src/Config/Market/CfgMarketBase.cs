/*
 * Gathers the numbers for workers, customers, stock, offline earnings and doubled rewards in one
 * record without key fields, so no id selects it. Where an int holds ticks, 15000 means 1.5
 * seconds, and the largest value it can take is just under 60 hours.
 */
namespace Cfg.Market;

/// <summary>Settings of the shop game. Ticks are ten-thousandths of a second.</summary>
[Table(KeyFields = 0)]
public sealed partial record CfgMarketBase : TableRecordBase
{
    public int Days { get; init; }
    public int BaseMarketCoinNum { get; init; }
    public int WorkerBaseSpeed { get; init; }
    public int TakeTaskTime { get; init; }
    public int ConsumerBaseSpeed { get; init; }
    [IdOf(typeof(CfgLeader))] public List<int> WorkerLeaderIds { get; init; } = [];
    [IdOf(typeof(CfgUnitStyle))] public List<int> ConsumerStyles { get; init; } = [];
    /// <summary>
    /// Each entry is itself a list of items, unlike RandomShopItems, which is flat.
    /// </summary>
    public List<List<MarketShopItem>> FixedShopItems { get; init; } = [];
    public List<MarketShopRarityItem> RandomShopItems { get; init; } = [];
    public int OfflineRewardsDelta { get; init; }
    public int OfflineShowTime { get; init; }
    public int OfflineMaxTime { get; init; }
    public int AdOfflineTime { get; init; }
    public int GemOfflineCost { get; init; }
    public int FlyBoxRewardsDelta { get; init; }
    public int DoubleRewardsTimeCost { get; init; }
    public int AdDoubleRewardsTime { get; init; }
    public List<int> RefreshShopCost { get; init; } = [];
    [Asset] public List<string> EquipmentIcon { get; init; } = [];
}

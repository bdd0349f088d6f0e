namespace Cfg.Purchase;

/// <summary>A gift of several days. Its id is that of the item which marks it as bought.</summary>
[Table]
public sealed partial record CfgFirstChargeGift : TableRecordBase
{
    [IdOf(typeof(CfgProps))] public int Id { get; init; }
    [IdOf(typeof(CfgShopItem))] public int ShopItemId { get; init; }
    public SystemUnLockType SystemType { get; init; }
    public List<List<Item>> DailyRewards { get; init; } = [];
    [Text] public int RewardsTitle { get; init; }
}

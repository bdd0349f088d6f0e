namespace Cfg;

[Value]
public sealed partial record ShopGift : TableRecordBase
{
    public SystemUnLockType SystemUnLockType { get; init; }
    [Ref(typeof(CfgShopItem))] public List<int> Items { get; init; } = [];
}

namespace Halvost.Rules;

/// <summary>Which part of the game something on sale belongs to.</summary>
public static class ShopSystems
{
    /// <summary>What must be open before anybody can buy it.</summary>
    public static SystemUnLockType Of(CfgShopItem item) => item.Page switch
    {
        _ when item.ShopItems.Exists(static goods => goods.CfgProps.Type == PropsType.Relic) => SystemUnLockType.Relic,
        ShopItemPage.Unlock => (SystemUnLockType)item.SubPage,
        ShopItemPage.Pass => SystemUnLockType.PassCard,
        ShopItemPage.SecretShop => SystemUnLockType.SecretShop,
        ShopItemPage.FirstCharge => TableMgr.Tables.TbFirstChargeGift.GetOrDefault(item.ShopItems[0].Id)?.SystemType ?? SystemUnLockType.FirstCharge,
        ShopItemPage.RankActivityGift => SystemUnLockType.OnceRankActivity,
        ShopItemPage.ArenaGift or ShopItemPage.ArenaCoin or ShopItemPage.ArenaMedal => SystemUnLockType.BattleArena,
        ShopItemPage.FarmVip or ShopItemPage.FarmDay or ShopItemPage.FarmWeek => SystemUnLockType.FlowerRoom,
        ShopItemPage.FundSeries => SystemUnLockType.GrowthFund,
        ShopItemPage.Union => SystemUnLockType.Union,
        ShopItemPage.Special when item.ShopItems.Exists(i => i.CfgProps.Type == PropsType.AutoMergeAdv) => SystemUnLockType.PremiumMergeCard,
        ShopItemPage.Package => SystemOfPack(item.Id),
        _ => SystemUnLockType.Shop,
    };

    /// <summary>Packs that come up somewhere else; whoever offers them names them in his table.</summary>
    static SystemUnLockType SystemOfPack(int id)
    {
        var tables = TableMgr.Tables;
        if (tables.TbDogAdvGuide.DataList.Find(step => step.ShopId == id) is { } chapter) return chapter.ShopIdUnlockSystem;
        if (tables.TbCommon.Data.AdBuffShopIds.Contains(id)) return SystemUnLockType.BattleBlessings;
        return tables.TbDragonFight.Data is { } dragon && (dragon.PassShopId == id || dragon.PackIds.Contains(id)) ? SystemUnLockType.DragonFight : SystemUnLockType.Shop;
    }
}

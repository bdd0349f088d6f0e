namespace Halvost.Rules;

/// <summary>A set of stages to pass in time. What it brings is sold for nothing: a thing for each stage, and a hero for all.</summary>
public static class TimedTasks
{
    public static IReadOnlyList<CfgShopItem> Rewards => [.. TableMgr.Tables.TbShopItem.OfPage(ShopItemPage.Unlock).Where(static row => row.SubPage == (int)SystemUnLockType.CatBomb)];

    public static CfgAssignmentBoom? Set => TableMgr.Tables.TbAssignmentBoom.DataList.FirstOrDefault();

    /// <summary>The hero for all of it. Gems buy him once the set is over.</summary>
    public static bool IsPrize(CfgLeader hero) => Set is { } set && TableMgr.Tables.TbProps.Get(set.PropId) is { Type: PropsType.Leader } prize && prize.Index == hero.Id;
}

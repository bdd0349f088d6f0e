namespace Halvost.Rules;

/// <summary>A set of stages to pass in time. What it brings is sold for nothing: a thing for each stage, and a hero for all.</summary>
public static class TimedTasks
{
    public static IReadOnlyList<CfgShopItem> Rewards => [.. TableMgr.Tables.TbShopItem.OfPage(ShopItemPage.Unlock).Where(static row => row.SubPage == (int)SystemUnLockType.CatBomb)];

    public static CfgAssignmentBoom? Set => TableMgr.Tables.TbAssignmentBoom.DataList.FirstOrDefault();
}

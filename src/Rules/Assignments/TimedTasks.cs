namespace Halvost.Rules;

/// <summary>A set of stages to pass in time. What it brings is sold for nothing: a thing for each stage, and a hero for all.</summary>
public static class TimedTasks
{
    public static IReadOnlyList<CfgShopItem> Rewards => [.. TableMgr.Tables.TbShopItem.OfPage(ShopItemPage.Unlock).Where(static row => row.SubPage == (int)SystemUnLockType.CatBomb)];

    public static CfgAssignmentBoom? Set => TableMgr.Tables.TbAssignmentBoom.DataList.FirstOrDefault();

    /// <summary>Whether a reward is earned: its stage is passed, and for the last one, the hero, all others are taken.</summary>
    /// <param name="place">In <see cref="Rewards"/>.</param>
    /// <param name="bought">How often a row was bought.</param>
    public static bool IsEarned(int place, int passed, Func<CfgShopItem, int> bought) =>
        Set is { } set && (place < set.TaskStageId.Count ? set.TaskStageId[place] <= passed : Rewards.Take(place).All(row => bought(row) > 0));

    /// <summary>The hero for all of it. Gems buy him once the set is over.</summary>
    public static bool IsPrize(CfgLeader hero) => Set is { } set && TableMgr.Tables.TbProps.Get(set.PropId) is { Type: PropsType.Leader } prize && prize.Index == hero.Id;
}

namespace Halvost.Server;

/// <summary>The game keeps the time of the set. The world knows which stages were passed, and gives each reward once.</summary>
sealed class TimedTasksFeature : Feature
{
    public override void Sell(Player player, CfgShopItem item)
    {
        if (item.Page != ShopItemPage.Unlock || item.SubPage != (int)SystemUnLockType.CatBomb || TimedTasks.Set is null) return;
        var (place, passed) = (TimedTasks.Rewards.ToList().FindIndex(row => row.Id == item.Id), Reached.Of(player, TaskActionType.Adverture) ?? 0);
        Call.Require(TimedTasks.IsEarned(place, passed, row => ShopLimits.BuyCount(player.Data.ShopData, row)), Buf.ErrorCode.TaskProgressLimit);
    }
}

namespace Halvost.Server;

/// <summary>The game keeps the time of the set. The world knows which stages were passed, and gives each reward once.</summary>
sealed class TimedTasksFeature : Feature
{
    public override void Sell(Player player, CfgShopItem item)
    {
        if (item.Page != ShopItemPage.Unlock || item.SubPage != (int)SystemUnLockType.CatBomb || TimedTasks.Set is not { } set) return;
        var rewards = TimedTasks.Rewards;
        var place = rewards.ToList().FindIndex(row => row.Id == item.Id);
        if (place < set.TaskStageId.Count) Call.Require(set.TaskStageId[place] <= Reached.Of(player, TaskActionType.Adverture), Buf.ErrorCode.TaskProgressLimit);
        else Call.Require(rewards.Take(place).All(row => ShopLimits.BuyCount(player.Data.ShopData, row) > 0), Buf.ErrorCode.TaskProgressLimit);
    }
}

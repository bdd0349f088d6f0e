namespace Halvost.Server;

/// <summary>How far a player is. Some tasks ask for that, not for how often something was done; it may have been so before.</summary>
public static class Reached
{
    /// <param name="kind">A stage type or an equipment type.</param>
    /// <param name="place">Of enhancement.</param>
    /// <returns>Null for what can only be counted: <see cref="Player.Did"/> is called where it is done.</returns>
    public static int? Of(Player player, TaskActionType action, int kind = 0, int place = 0)
    {
        var data = player.Data;
        return action switch
        {
            TaskActionType.Adverture => data.StageData.MaxPassedStageIds.GetValueOrDefault((int)StageType.Main),
            TaskActionType.Dungeon => data.StageData.MaxPassedStageIds.GetValueOrDefault(kind),
            TaskActionType.EquipmentLevel => player.Own.Worn.GetValueOrDefault(kind),
            TaskActionType.EquipmentEnhance => data.EquipmentEnhanceData.TypeEnhanceData.TryGetValue(kind, out var places) ? places.Levels.ElementAtOrDefault(place) : 0,
            TaskActionType.UngradeSlime => data.RoleData.RolesDetail.Values.Sum(role => role.Level - 1),
            TaskActionType.Enemy or TaskActionType.EnemyWave or TaskActionType.ShopGet or TaskActionType.ShopGetStart or TaskActionType.DungeonStart or TaskActionType.EquipmentSummon or
                TaskActionType.EquipmentMerge or TaskActionType.ReSearch or TaskActionType.DayTask or TaskActionType.WeeklyLogins or TaskActionType.ObtainIdleRewards or
                TaskActionType.OpenFlyingChests or TaskActionType.ReceiveBlessings or TaskActionType.ObtainRelic or TaskActionType.EnhanceRelic or TaskActionType.MineTile or TaskActionType.Duel or TaskActionType.Harvest or
                (>= TaskActionType.MineTileStart and <= TaskActionType.MineTaskStart) => null,
            // No task asks for them.
            TaskActionType.None or TaskActionType.AttributePoint or TaskActionType.SeeAd or TaskActionType.SeeAdStart or TaskActionType.UseProps => null,
        };
    }
}

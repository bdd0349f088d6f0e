namespace Halvost.Rules;

/// <summary>What tasks count.</summary>
public static class TaskDeeds
{
    /// <summary>
    /// The deed that a task asks for. One whose name ends with "Start" counts from the moment at which it begins, but
    /// counts the same; some deeds have only that name.
    /// </summary>
    public static TaskActionType DeedOf(TaskActionType task) => task switch
    {
        TaskActionType.ShopGetStart => TaskActionType.ShopGet,
        TaskActionType.SeeAdStart => TaskActionType.SeeAd,
        TaskActionType.DungeonStart => TaskActionType.Dungeon,
        TaskActionType.MineTileStart => TaskActionType.MineTile,
        _ => task,
    };
}

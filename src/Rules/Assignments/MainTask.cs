namespace Halvost.Rules;

/// <summary>What moves the main task. The game counts ahead by the same rule.</summary>
public static class MainTask
{
    /// <param name="kind">Of what it was done: an equipment type or a kind of item.</param>
    public static bool IsAbout(CfgAssignment task, TaskActionType action, int kind) => TaskDeeds.DeedOf(task.TaskActionType) == action && action switch
    {
        TaskActionType.EquipmentLevel or TaskActionType.EquipmentSummon or TaskActionType.EquipmentMerge or TaskActionType.EquipmentEnhance => (int)task.EquipmentType == kind,
        TaskActionType.ShopGet => (int)task.PropsType == kind,
        // It names a level to pass, not a number of visits.
        TaskActionType.Dungeon => false,
        _ => true,
    };
}

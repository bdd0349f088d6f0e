using Cfg;
using Cfg.Output;

namespace Halvost.Rules;

/// <summary>What moves the main task. The game counts ahead by the same rule.</summary>
public static class MainTask
{
    /// <param name="kind">Of what it was done: an equipment type, a kind of item, a stage type.</param>
    public static bool IsAbout(CfgAssignment task, TaskActionType action, int kind) => task.TaskActionType == action && action switch
    {
        TaskActionType.EquipmentLevel or TaskActionType.EquipmentSummon or TaskActionType.EquipmentMerge or TaskActionType.EquipmentEnhance => (int)task.EquipmentType == kind,
        TaskActionType.ShopGet => (int)task.PropsType == kind,
        TaskActionType.Dungeon => (int)task.StageType == kind,
        _ => true,
    };
}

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

    /// <summary>What the game knows of its kind; null when nobody has written it.</summary>
    public static CfgAssignmentIcon? RowOf(ITask task, Tables tables)
    {
        var rows = tables.TbAssignmentIcon;
        return Find(task.TaskActionType) ?? Find(DeedOf(task.TaskActionType));

        CfgAssignmentIcon? Find(TaskActionType action) =>
            rows.Get(action, "") ?? rows.Get(action, task.StageType.ToString()) ?? rows.Get(action, task.PropsType.ToString()) ?? rows.Get(action, task.EquipmentType.ToString());
    }

    /// <summary>Of what it must be done: a dungeon, a kind of item or of equipment. Null where anything counts.</summary>
    public static int? KindOf(ITask task) => RowOf(task, TableMgr.Tables)?.Type2 switch
    {
        null or "" => null,
        var about when about == task.StageType.ToString() => (int)task.StageType,
        var about when about == task.PropsType.ToString() => (int)task.PropsType,
        _ => (int)task.EquipmentType,
    };
}

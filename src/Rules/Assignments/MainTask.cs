namespace Halvost.Rules;

/// <summary>What moves the main task. The game counts ahead by the same rule.</summary>
public static class MainTask
{
    /// <param name="kind">Of what it was done: an equipment type or a kind of item.</param>
    public static bool IsAbout(CfgAssignment task, TaskActionType action, int kind) =>
        // Of a dungeon it names a level to pass, not a number of visits.
        TaskDeeds.DeedOf(task.TaskActionType) == action && action != TaskActionType.Dungeon && (TaskDeeds.KindOf(task) ?? kind) == kind;
}

namespace Halvost.Content.Tables;

/// <summary>Where on the way something comes. Lessons and tasks ask: stages and tasks move when the game is tuned.</summary>
static class MainLine
{
    /// <summary>The stage that must be passed for it.</summary>
    public static int StageOf(this TableRows rows, SystemUnLockType system) =>
        rows.Of(CfgSystemUnLock.TableFile).Cast<CfgSystemUnLock>().Single(row => row.Type == system).StageId;

    /// <summary>The first main task that asks for it.</summary>
    public static int TaskOf(this TableRows rows, TaskActionType action, PropsType kind = default) =>
        Tasks(rows).First(task => task.TaskActionType == action && (kind == default || task.PropsType == kind)).Id;

    /// <summary>Nobody who has just passed the stage is beyond this task.</summary>
    public static int TaskAt(this TableRows rows, int stage) =>
        Tasks(rows).First(task => task.TaskActionType == TaskActionType.Adverture && task.NumRequire > stage).Id;

    static IEnumerable<CfgAssignment> Tasks(TableRows rows) => rows.Of(CfgAssignment.TableFile).Cast<CfgAssignment>();
}

namespace Halvost.Tests;

/// <summary>Where on the way something comes. Tests ask: stages and tasks move when the game is tuned.</summary>
static class MainLine
{
    /// <summary>The stage that must be passed for it.</summary>
    public static int StageOf(SystemUnLockType system) => TableMgr.Tables.TbSystemUnLock.GetByType(system)!.StageId;

    /// <summary>The first main task that asks for it.</summary>
    public static int TaskOf(TaskActionType action, PropsType kind = default) =>
        TableMgr.Tables.TbAssignment.DataList.First(task => task.TaskActionType == action && (kind == default || task.PropsType == kind)).Id;

    /// <summary>The one that somebody has who has just passed the stage, and all tasks up to there.</summary>
    public static int TaskAt(int stage) =>
        TableMgr.Tables.TbAssignment.DataList.First(task => task.TaskActionType == TaskActionType.Adverture && task.NumRequire > stage).Id;

    public static void Pass(this Player player, int stage) => player.Data.StageData.MaxPassedStageIds[(int)StageType.Main] = stage;

    public static void Pass(this Player player, SystemUnLockType system) => player.Pass(StageOf(system));
}

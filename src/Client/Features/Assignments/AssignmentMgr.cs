namespace Halvost.Game;

public static class AssignmentMgr
{
    const int PassText = 410001;

    /// <summary>What a task asks for, without how much of it is done.</summary>
    public static string Describe(ITask task) =>
        task.TaskActionType == TaskActionType.Adverture ? DescribeStage(task.NumRequire) : L10nHelper.Text(TaskDeeds.RowOf(task, TableMgr.Tables)!.Text, task.NumRequire);

    /// <summary>To pass a main stage. Chapters are numbered through, whatever their degree.</summary>
    public static string DescribeStage(int stage) =>
        TableMgr.Tables.TbMainStage.Get(stage) is var row ? L10nHelper.Text(PassText, row.Chapter, row.Level) : "";
}

namespace Halvost.Game;

public static class AssignmentMgr
{
    const int StageTexts = 10_000;

    /// <summary>What a task asks for, without how much of it is done.</summary>
    public static string Describe(ITask task) =>
        task.TaskActionType == TaskActionType.Adverture ? DescribeStage(task.NumRequire) : L10nHelper.Text(TaskDeeds.RowOf(task, TableMgr.Tables)!.Text, task.NumRequire);

    /// <summary>To pass a main stage.</summary>
    public static string DescribeStage(int stage) =>
        TableMgr.Tables.TbMainStage.Get(stage) is var row ? L10nHelper.Text(StageTexts + (int)row.StageDegree, row.Chapter, row.Level) : "";
}

namespace Halvost.Game;

// The main task moves at once with what the player does; the server counts the same a little later.
public sealed partial class DataMgr
{
    public void InitAssignment()
    {
        Hear<StageEnemyDead>(OnTaskEnemyDead);
        Hear<CombineEquipmentUpdateEvent>(OnTaskEquip);
        Hear<CombineGridUpdateEvent>(OnTaskGrid);
        Hear<CombineSuccussEvent>(OnTaskMerge);
    }

    void OnTaskEnemyDead(StageEnemyDead e)
    {
        if (e.StageType == StageType.Main) PreUpdateAssignmentProgress(TaskActionType.Enemy, 1);
    }

    void OnTaskEquip(CombineEquipmentUpdateEvent e) => PreUpdateAssignmentProgress(TaskActionType.EquipmentLevel, e.Level, (int)e.Type);

    void OnTaskGrid(CombineGridUpdateEvent e)
    {
        if (e.Grid1.Update == CombineGridUpdateEvent.UpdateType.Buy) PreUpdateAssignmentProgress(TaskActionType.EquipmentSummon, 1, (int)e.Type);
    }

    void OnTaskMerge(CombineSuccussEvent e) => PreUpdateAssignmentProgress(TaskActionType.EquipmentMerge, 1, (int)e.Type);

    /// <param name="progress">How often, or of a level how high.</param>
    /// <param name="kind">Of what: an equipment type.</param>
    public void PreUpdateAssignmentProgress(TaskActionType actionType, int progress, int kind = 0)
    {
        var service = AssignmentService.Inst;
        if (!service.GetAssignment(out var task, out var isComplete, out _) || isComplete || !MainTask.IsAbout(task!, actionType, kind)) return;
        var data = service.AssignmentData;
        data.Progress = actionType == TaskActionType.EquipmentLevel ? Math.Max(data.Progress, progress) : data.Progress + progress;
        // The reward can be claimed only once the server has counted it too.
        if (data.Progress >= task!.NumRequire) PreSettleMainLineEvent.SendEventMessage();
        else AssignmentChange.SendEventMessage(data.CurId, false, data.Progress);
    }
}

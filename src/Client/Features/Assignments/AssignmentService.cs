namespace Halvost.Game;

/// <summary>The main task.</summary>
[Service(110)]
public sealed partial class AssignmentService : Service<AssignmentService>
{
    public AssignmentData AssignmentData { get; private set; } = new();

    int owner;

    public override void Init(S2CServerLogin login)
    {
        var before = AssignmentData;
        AssignmentData = login.AssignmentData ?? new();
        // Steps that the world has yet to hear of are counted already.
        if (owner == DataMgr.Inst.Data.UId && before.CurId == AssignmentData.CurId) AssignmentData.Progress = Math.Max(before.Progress, AssignmentData.Progress);
        owner = DataMgr.Inst.Data.UId;
        Hear<S2CMsgAssignmentUpdate>(OnS2CMsgAssignmentUpdate);
        DataMgr.Inst.InitAssignment();
    }

    /// <summary>False past the last task.</summary>
    public bool GetAssignment(out CfgAssignment? row, out bool isComplete, out int progress)
    {
        progress = AssignmentData.Progress;
        row = TableMgr.Tables.TbAssignment.GetOrDefault(AssignmentData.CurId);
        isComplete = progress >= row?.NumRequire;
        return row is not null;
    }

    /// <summary>Claims the reward. The next task comes with the answer.</summary>
    public async Task<Result<S2CReceiveAssignment>> RequestReceive()
    {
        var id = AssignmentData.CurId;
        var result = await Ask<S2CReceiveAssignment>(new C2SReceiveAssignment { Id = id }, reply => AssignmentData = reply.AssignmentData ?? new());
        if (result.Error == ErrorCode.TaskProgressLimit && AssignmentData.CurId == id && GetAssignment(out var task, out _, out _))
        {
            // The world did not take every step. One more has it count again, and tell.
            AssignmentData.Progress = Math.Min(AssignmentData.Progress, task!.NumRequire - 1);
            OnAssignmentChange();
        }
        if (!result.Ok) return result;
        AssignmentComplete.SendEventMessage(id);
        OnAssignmentChange();
        return result;
    }

    void OnS2CMsgAssignmentUpdate(S2CMsgAssignmentUpdate update)
    {
        if (update.AssignmentData is not { } data) return;
        AssignmentData = data;
        OnAssignmentChange();
    }

    void OnAssignmentChange()
    {
        GetAssignment(out _, out var isComplete, out var progress);
        AssignmentChange.SendEventMessage(AssignmentData.CurId, isComplete, progress);
    }
}

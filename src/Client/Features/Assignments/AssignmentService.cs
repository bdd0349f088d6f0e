using Buf;
using Cfg;
using Cfg.Output;
using Google.Protobuf;

namespace Halvost.Game;

/// <summary>The main task.</summary>
public sealed partial class AssignmentService : Singleton<AssignmentService>
{
    public AssignmentData AssignmentData { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        AssignmentData = login.AssignmentData ?? new();
        NetworkMgr.Inst.AddMsgListener(Msg.S2CMsgAssignmentUpdate, OnS2CMsgAssignmentUpdate);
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
    public async Task<(ErrorCode Error, S2CReceiveAssignment? Reply)> RequestReceive()
    {
        var id = AssignmentData.CurId;
        var (error, reply, _) = await NetworkMgr.Inst.Request<S2CReceiveAssignment>(new C2SReceiveAssignment { Id = id });
        if (error != ErrorCode.None || reply is null) return (error, reply);
        AssignmentData = reply.AssignmentData ?? new();
        HandleDropsEvent.Send(reply.DropDatas);
        AssignmentComplete.SendEventMessage(id);
        OnAssignmentChange();
        return (error, reply);
    }

    void OnS2CMsgAssignmentUpdate(IMessage? message)
    {
        if (message is not S2CMsgAssignmentUpdate { AssignmentData: { } data }) return;
        AssignmentData = data;
        OnAssignmentChange();
    }

    void OnAssignmentChange()
    {
        GetAssignment(out _, out var isComplete, out var progress);
        AssignmentChange.SendEventMessage(AssignmentData.CurId, isComplete, progress);
    }
}

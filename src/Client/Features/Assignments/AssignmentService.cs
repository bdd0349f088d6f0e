using Buf;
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

    void OnS2CMsgAssignmentUpdate(IMessage? message)
    {
        if (message is S2CMsgAssignmentUpdate { AssignmentData: { } data }) AssignmentData = data;
    }
}

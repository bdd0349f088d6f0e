using Buf;
using Google.Protobuf;

namespace Halvost.Game;

/// <summary>The tasks of the day; the server counts them.</summary>
public sealed partial class AssignmentDailyService : Singleton<AssignmentDailyService>
{
    public AssignmentDailyData Data { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        Data = login.AssignmentDailyData ?? new();
        NetworkMgr.Inst.AddMsgListener(Msg.S2CMsgMainAssignmentUpdate, OnPush);
        NetworkMgr.Inst.AddMsgListener(Msg.S2CMsgOnlineCrossDayUpdate, OnPush);
    }

    void OnPush(IMessage? message)
    {
        if (message is S2CMsgOnlineCrossDayUpdate day) Data = day.LoginData.AssignmentDailyData ?? new();
        else if (message is S2CMsgMainAssignmentUpdate update)
            foreach (var (task, count) in update.AssignmentStatus) Data.ProgressMap[task] = count;
        DataMgr.Inst.RefAssignmentDailyRedPoint();
        AssignmentDailyChange.SendEventMessage();
    }
}

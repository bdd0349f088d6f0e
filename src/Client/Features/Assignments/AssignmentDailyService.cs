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
        NetworkMgr.Inst.AddMsgListener(Msg.S2CMsgOnlineCrossDayUpdate, OnNewDay);
    }

    void OnNewDay(IMessage? message)
    {
        if (message is not S2CMsgOnlineCrossDayUpdate day) return;
        Data = day.LoginData.AssignmentDailyData ?? new();
        AssignmentDailyChange.SendEventMessage();
    }
}

using Buf;
using Google.Protobuf;

namespace Halvost.Game;

/// <summary>The lucky wheel.</summary>
public sealed partial class TurntableService : Singleton<TurntableService>
{
    public TurntableData Data { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        Data = login.TurntableData ?? new();
        NetworkMgr.Inst.AddMsgListener(Msg.S2CMsgOnlineCrossDayUpdate, OnNewDay);
    }

    void OnNewDay(IMessage? message)
    {
        if (message is not S2CMsgOnlineCrossDayUpdate day) return;
        Data = day.LoginData.TurntableData ?? new();
        TurntableDataChangeEvent.SendEventMessage();
    }
}

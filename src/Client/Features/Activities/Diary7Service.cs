using Buf;
using Google.Protobuf;

namespace Halvost.Game;

/// <summary>The diary of the first seven days.</summary>
public sealed partial class Diary7Service : Singleton<Diary7Service>
{
    public Diary7Data Data { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        Data = login.Diary7Data ?? new();
        NetworkMgr.Inst.AddMsgListener(Msg.S2CMsgOnlineCrossDayUpdate, OnNewDay);
    }

    void OnNewDay(IMessage? message)
    {
        if (message is not S2CMsgOnlineCrossDayUpdate day) return;
        Data = day.LoginData.Diary7Data ?? new();
        Diary7DataChangeEvent.SendEventMessage();
    }
}

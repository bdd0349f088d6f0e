using Buf;
using Google.Protobuf;

namespace Halvost.Game;

/// <summary>The pass of the season.</summary>
public sealed partial class PassCardService : Singleton<PassCardService>
{
    public PassCardData Data { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        Data = login.PassCardData ?? new();
        NetworkMgr.Inst.AddMsgListener(Msg.S2CMsgOnlineCrossDayUpdate, OnNewDay);
    }

    void OnNewDay(IMessage? message)
    {
        if (message is not S2CMsgOnlineCrossDayUpdate day) return;
        Data = day.LoginData.PassCardData ?? new();
        PassCardDataChangeEvent.SendEventMessage();
    }
}

using Buf;
using Google.Protobuf;

namespace Halvost.Game;

/// <summary>The arena league.</summary>
public sealed partial class ArenaServices : Singleton<ArenaServices>
{
    public LeagueBaseData Data { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        Data = login.LeagueBaseData ?? new();
        NetworkMgr.Inst.AddMsgListener(Msg.S2CMsgOnlineCrossDayUpdate, OnNewDay);
    }

    void OnNewDay(IMessage? message)
    {
        if (message is not S2CMsgOnlineCrossDayUpdate day) return;
        Data = day.LoginData.LeagueBaseData ?? new();
        ArenaDataChangeEvent.SendEventMessage();
    }
}

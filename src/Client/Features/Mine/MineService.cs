using Buf;
using Google.Protobuf;

namespace Halvost.Game;

/// <summary>The mine's board and its tasks of the day.</summary>
public sealed partial class MineService : Singleton<MineService>
{
    public TileMapData Data { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        Data = login.TileMapData ?? new();
        NetworkMgr.Inst.AddMsgListener(Msg.S2CMsgOnlineCrossDayUpdate, OnNewDay);
    }

    void OnNewDay(IMessage? message)
    {
        if (message is not S2CMsgOnlineCrossDayUpdate day) return;
        Data = day.LoginData.TileMapData ?? new();
    }
}

using Buf;
using Google.Protobuf;

namespace Halvost.Game;

/// <summary>Rewards for all that was paid during an event.</summary>
public sealed partial class TotalRechargeServer : Singleton<TotalRechargeServer>
{
    public TotalRechargeData TotalRechargeData { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        TotalRechargeData = login.TotalRechargeData ?? new();
        NetworkMgr.Inst.AddMsgListener(Msg.S2CMsgOnlineCrossDayUpdate, OnNewDay);
    }

    void OnNewDay(IMessage? message) => TotalRechargeData.GotDailyFreeItem = false;
}

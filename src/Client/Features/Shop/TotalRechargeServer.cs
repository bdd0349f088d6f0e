using Buf;
using Google.Protobuf;

namespace Halvost.Game;

/// <summary>Rewards for all that was paid during an event.</summary>
[Service(450)]
public sealed partial class TotalRechargeServer : Service<TotalRechargeServer>
{
    public TotalRechargeData TotalRechargeData { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        TotalRechargeData = login.TotalRechargeData ?? new();
        DataMgr.Inst.InitTotalRecharge();
    }

    public override void NewDay(S2CServerLogin today) => TotalRechargeData.GotDailyFreeItem = false;
}

namespace Halvost.Game;

/// <summary>Rewards for all that was ever paid, and a gift a day, while the event runs.</summary>
[Service(450)]
public sealed partial class TotalRechargeServer : Service<TotalRechargeServer>
{
    public TotalRechargeData TotalRechargeData { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        TotalRechargeData = login.TotalRechargeData ?? new();
        DataMgr.Inst.InitTotalRecharge();
    }

    public override void NewDay(S2CServerLogin today) => TotalRechargeData = today.TotalRechargeData ?? new();

    public async Task<Result<S2CReceiveTotalRechargeFreeItem>> RequestFreeItem()
    {
        var result = await Ask<S2CReceiveTotalRechargeFreeItem>(new C2SReceiveTotalRechargeFreeItem(), _ => TotalRechargeData.GotDailyFreeItem = true);
        if (result.Ok) result.Reply!.DropDatas.HandlerPushUICommGet();
        return result;
    }

    /// <param name="rechargeNum">The sum that the reward is for.</param>
    public async Task<Result<S2CReceiveTotalRechargeReward>> RequestTotalRechargeReward(int rechargeNum)
    {
        var result = await Ask<S2CReceiveTotalRechargeReward>(new C2SReceiveTotalRechargeReward { RechargeNum = rechargeNum }, _ =>
        {
            // After a lost connection the new snapshot has it already.
            if (!TotalRechargeData.ReceivedRewards.Contains(rechargeNum)) TotalRechargeData.ReceivedRewards.Add(rechargeNum);
        });
        if (result.Ok) result.Reply!.DropDatas.HandlerPushUICommGet();
        return result;
    }
}

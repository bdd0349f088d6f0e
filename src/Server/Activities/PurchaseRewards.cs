namespace Halvost.Server;

/// <summary>An event of some days: a gift for each of them, and rewards for all that a player has ever paid.</summary>
sealed class PurchaseRewards : Feature
{
    const string name = "purchase rewards";
    const int title = 1002059;

    static int Duration => TableMgr.Tables.TbTotalChargeRewards.Data.Duration;

    public override void Refresh(Player player)
    {
        Begin(player);
        player.Data.TotalRechargeData.EndTimeStamp = player.Mend(name, player.Data.TotalRechargeData.EndTimeStamp, Duration);
        Count(player);
        if (player.Data.TotalRechargeData.EndTimeStamp is > 0 and var end && end <= player.Now) PostOffice.SendUnclaimed(player, title, Reached(player));
    }

    public override void After(Call call, Player player)
    {
        Begin(player);
        Count(player);
    }

    /// <summary>The game sets the same end by itself.</summary>
    static void Begin(Player player)
    {
        var data = player.Data.TotalRechargeData;
        if (data.EndTimeStamp == 0 && player.IsOpen(SystemUnLockType.TotalRecharge)) data.EndTimeStamp = player.Begin(name, (int)player.Now + Duration);
    }

    /// <summary>What is paid after the end doesn't count.</summary>
    static void Count(Player player)
    {
        if (player.Own.PaidInTime is null || player.Data.TotalRechargeData.EndTimeStamp > player.Now) player.Own.PaidInTime = ShopLimits.TotalPaid(player.Data.ShopData);
    }

    static IEnumerable<Earned> Reached(Player player) =>
        from reward in TableMgr.Tables.TbTotalChargeRewards.Data.Rewards
        where reward.Key <= player.Own.PaidInTime
        select new Earned(player.Data.TotalRechargeData.ReceivedRewards, reward.Key, reward.Value);

    internal static TotalRechargeData RequireRunning(Player player)
    {
        var data = player.Data.TotalRechargeData;
        Call.Require(data.EndTimeStamp > player.Now, reason: "there are no purchase rewards now");
        return data;
    }
}

public sealed partial class Memory
{
    /// <summary>All that he had paid while purchases were rewarded; none for a player of before that was kept.</summary>
    public int? PaidInTime { get; set; }
}

sealed class ReceiveTotalRechargeFreeItem : Handler<C2SReceiveTotalRechargeFreeItem, S2CReceiveTotalRechargeFreeItem>
{
    protected override S2CReceiveTotalRechargeFreeItem Answer(Call call, C2SReceiveTotalRechargeFreeItem request)
    {
        var (data, gift) = (PurchaseRewards.RequireRunning(call.Player), TableMgr.Tables.TbTotalChargeRewards.Data.FreeItem);
        Call.Require(!data.GotDailyFreeItem, ErrorCode.RewardReceived);
        data.GotDailyFreeItem = true;
        return new() { DropDatas = { call.Player.Bag.Add(gift.Id, gift.Num).Gains } };
    }
}

sealed class ReceiveTotalRechargeReward : Handler<C2SReceiveTotalRechargeReward, S2CReceiveTotalRechargeReward>
{
    protected override S2CReceiveTotalRechargeReward Answer(Call call, C2SReceiveTotalRechargeReward request)
    {
        var (player, data) = (call.Player, PurchaseRewards.RequireRunning(call.Player));
        var rewards = TableMgr.Tables.TbTotalChargeRewards.Data.Rewards.GetValueOrDefault(request.RechargeNum) ??
            throw new Refusal(ErrorCode.Error, $"nothing is given for {request.RechargeNum}");
        Call.Require(!data.ReceivedRewards.Contains(request.RechargeNum), ErrorCode.RewardReceived);
        Call.Require(ShopLimits.TotalPaid(player.Data.ShopData) >= request.RechargeNum, ErrorCode.TaskProgressLimit);
        data.ReceivedRewards.Add(request.RechargeNum);
        return new() { DropDatas = { player.Bag.Add(rewards).Gains } };
    }
}

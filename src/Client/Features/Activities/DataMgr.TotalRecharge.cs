namespace Halvost.Game;

public sealed partial class DataMgr
{
    public static string GetTotalRechargeRewardsRedDotName(int amount) => string.Create(CultureInfo.InvariantCulture, $"TotalRechargeRewards_{amount}");

    /// <summary>Unix seconds; 0 before the event begins.</summary>
    public int GetActivityTotalRechargeEndTimeStamp() => Data.TotalRechargeData.EndTimeStamp;

    public bool IsReceivedTotalRechargeRewards(int amount) => Data.TotalRechargeData.ReceivedRewards.Contains(amount);

    /// <summary>Today's gift.</summary>
    public async Task GetTotalRechargeFreeItem()
    {
        if (!Data.TotalRechargeData.GotDailyFreeItem && (await TotalRechargeServer.Inst.RequestFreeItem()).Ok) RefreshTotalRechargeRedDots();
    }

    public async Task ReceiveTotalRechargeRewards(int amount)
    {
        if (!IsReceivedTotalRechargeRewards(amount) && (await TotalRechargeServer.Inst.RequestTotalRechargeReward(amount)).Ok) RefreshTotalRechargeRedDots();
    }

    public void RefreshTotalRechargeRedDots() => Badge(CheckTotalRechargeBadge).Ask();

    [Badge]
    void CheckTotalRechargeBadge()
    {
        var data = Data.TotalRechargeData;
        var isOpen = IsOpen(SystemUnLockType.TotalRecharge) && (data.EndTimeStamp == 0 || TimeHelper.GetTimeStamp() < data.EndTimeStamp);
        if (isOpen && data.EndTimeStamp > 0) Badge(CheckTotalRechargeBadge).AskIn(data.EndTimeStamp - TimeHelper.GetTimeStamp());
        Show(RedDotMgr.ActivityTotalRechargeFreeItem, isOpen && !data.GotDailyFreeItem);
        var paid = GetTotalIapNum();
        foreach (var amount in TableMgr.Tables.TbTotalChargeRewards.Data.Rewards.Keys)
            Show(Node(RedDotMgr.ActivityTotalRecharge, GetTotalRechargeRewardsRedDotName(amount)), isOpen && paid >= amount && !IsReceivedTotalRechargeRewards(amount));
    }
}

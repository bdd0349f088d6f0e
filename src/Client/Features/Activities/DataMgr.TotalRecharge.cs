using System.Globalization;
using Cfg;
using Halvost.UI;

namespace Halvost.Game;

public sealed partial class DataMgr
{
    public static string GetTotalRechargeRewardsRedDotName(int amount) => string.Create(CultureInfo.InvariantCulture, $"TotalRechargeRewards_{amount}");

    public void RefreshTotalRechargeRedDots() => Badge(CheckTotalRechargeBadge).Ask();

    [Badge]
    void CheckTotalRechargeBadge()
    {
        var data = Data.TotalRechargeData;
        var isOpen = IsOpen(SystemUnLockType.TotalRecharge) && (data.EndTimeStamp == 0 || TimeHelper.GetTimeStamp() < data.EndTimeStamp);
        Show(RedDotMgr.ActivityTotalRechargeFreeItem, isOpen && !data.GotDailyFreeItem);
        var paid = GetTotalIapNum();
        foreach (var amount in TableMgr.Tables.TbTotalChargeRewards.Data.Rewards.Keys)
            Show(Node(RedDotMgr.ActivityTotalRecharge, GetTotalRechargeRewardsRedDotName(amount)), isOpen && paid >= amount && !data.ReceivedRewards.Contains(amount));
    }
}

namespace Halvost.Server;

/// <summary>Income that comes together by itself from one claim to the next, also while the player is there.</summary>
sealed class OfflineFeature : Feature
{
    /// <summary>Seconds from claim to claim.</summary>
    static int Wait => TableMgr.Tables.TbCommon.Data.OfflineRewardTime;

    /// <summary>It begins a little before the player, so that there is something for him when he first hears of it.</summary>
    public override void Create(Player player)
    {
        var now = (int)player.Now;
        player.Data.OfflineData = new() { RecoveryTime = now - Wait, ExtraRecoveryTime = now, NormalGold = "0", ExtaGold = "0" };
    }

    public override void Refresh(Player player)
    {
        var (data, own) = (player.Data.OfflineData, player.Own);
        data.RecoveryTime = player.Mend("idle income", data.RecoveryTime);
        own.IdleHoursFrom = own.IdleHoursFrom == 0 ? data.RecoveryTime : player.Mend("idle hours", own.IdleHoursFrom);
        if (IdleIncome.Of(player.Data.StageData) is { } income) data.ExtraRecoveryTime = player.Mend(data.ExtraRecoveryTime, income.AdRewardTime);
    }

    internal static CfgOfflineReward RequireIncome(Player player)
    {
        Call.Require(player.IsOpen(SystemUnLockType.OfflineReward), reason: "there is no idle income yet");
        return IdleIncome.Of(player.Data.StageData) ?? throw new Refusal(ErrorCode.Error, "nothing comes in by itself");
    }

    /// <summary>Writes down what there is to be had now.</summary>
    internal static void SumUp(Player player, CfgOfflineReward income)
    {
        var data = player.Data.OfflineData;
        data.NormalGold = Count(data.NormalProps, player.Now - data.RecoveryTime, player.Now - player.Own.IdleHoursFrom);
        data.ExtaGold = Count(data.ExtraProps, income.AdRewardTime, income.AdRewardTime);

        string Count(MapField<int, int> props, long forMinutes, long forHours)
        {
            props.Clear();
            props.Add(IdleIncome.Chests(income, forHours));
            return Bag.Text(IdleIncome.Minutes(income, forMinutes) * income.GoldPerMinute);
        }
    }

    internal static void RequireTime(Player player) =>
        Call.Require(player.Now - player.Data.OfflineData.RecoveryTime >= Wait, reason: "that has been claimed a moment ago");

    public override string? Command(Call call, GmCmdType type, IReadOnlyList<string> words)
    {
        var data = call.Player.Data.OfflineData;
        if (type is not (GmCmdType.OfflineTime or GmCmdType.OfflineExtraTime)) return null;
        var seconds = words is [var text, ..] && int.TryParse(text, out var number) ? number : 0;
        if (type == GmCmdType.OfflineTime) data.RecoveryTime = call.Player.Own.IdleHoursFrom = (int)call.Now - seconds;
        else data.ExtraRecoveryTime = (int)call.Now + seconds;
        return type == GmCmdType.OfflineTime ? $"away for {seconds} s" : $"the extra share comes in {seconds} s";
    }
}

public sealed partial class Memory
{
    /// <summary>Since when the hours of idle income count that are not paid yet. Its minutes have <see cref="OfflineData.RecoveryTime"/>.</summary>
    public int IdleHoursFrom { get; set; }
}

sealed class CalculateOffline : Handler<C2SCalculateOffline, S2CCalculateOffline>
{
    protected override S2CCalculateOffline Answer(Call call, C2SCalculateOffline request)
    {
        OfflineFeature.SumUp(call.Player, OfflineFeature.RequireIncome(call.Player));
        return new() { OfflineData = call.Player.Data.OfflineData };
    }
}

sealed class ReceiveOffline : Handler<C2SReceiveOffline, S2CReceiveOffline>
{
    protected override S2CReceiveOffline Answer(Call call, C2SReceiveOffline request)
    {
        var (player, data) = (call.Player, call.Player.Data.OfflineData);
        var income = OfflineFeature.RequireIncome(player);
        OfflineFeature.SumUp(player, income);
        var got = new Receipt();
        if (request.IsNormal)
        {
            OfflineFeature.RequireTime(player);
            Give(data.NormalGold, data.NormalProps, IdleIncome.Gems(income, data.NormalProps));
            data.RecoveryTime = Rest(data.RecoveryTime, 60);
            player.Own.IdleHoursFrom = Rest(player.Own.IdleHoursFrom, income.ItemCollectTime);
            player.Did(TaskActionType.ObtainIdleRewards);
        }
        else
        {
            Call.Require(ShopLimits.HasMonthCard(player.Data.ShopData), reason: "the extra share needs the month card");
            Call.Require(data.ExtraRecoveryTime <= player.Now, reason: "the extra share is not there yet");
            Give(data.ExtaGold, data.ExtraProps, income.AdGem);
            data.ExtraRecoveryTime = (int)player.Now + income.AdRewardTime;
        }
        OfflineFeature.SumUp(player, income);
        return new() { OfflineData = data, DropDatas = { got.Gains } };

        int Rest(int since, int unit) => (int)player.Now - IdleIncome.Begun(income, player.Now - since, unit);

        void Give(string gold, MapField<int, int> chests, int gems)
        {
            got.Add(player.Bag.Add(PropsType.Gold, Bag.Parse(gold)));
            got.Add(player.Bag.Add(PropsType.Gem, gems));
            foreach (var (chest, number) in chests) got.Add(player.Bag.Add(chest, number));
        }
    }
}

namespace Halvost.Server;

/// <summary>Growth funds: each follows the player's progress in one thing.</summary>
sealed class Funds : Feature
{
    public override void Refresh(Player player)
    {
        foreach (var fund in TableMgr.Tables.TbFund.DataList) Raise(player, fund.FundType);
    }

    public override void After(Call call, Player player)
    {
        foreach (var fund in TableMgr.Tables.TbFund.DataList)
            if (Raise(player, fund.FundType) is { } level) call.PushAfter(new S2CMsgFundLevelChange { FundType = (int)fund.FundType, Level = level }, player);
    }

    /// <returns>The new level; null when it has not changed.</returns>
    static int? Raise(Player player, FundType fund)
    {
        var level = FundLevels.Of(player, fund);
        if (level == (player.Data.FundData.Datas.TryGetValue((int)fund, out var known) ? known.Level : 0)) return null;
        InfoOf(player, fund).Level = level;
        return level;
    }

    public static FundInfo InfoOf(Player player, FundType fund)
    {
        var funds = player.Data.FundData.Datas;
        if (!funds.TryGetValue((int)fund, out var info)) funds[(int)fund] = info = new();
        return info;
    }
}

sealed class ReceiveFundReward : Handler<C2SReceiveFundReward, S2CReceiveFundReward>
{
    const int all = -1, free = 0, paid = 1;

    protected override S2CReceiveFundReward Answer(Call call, C2SReceiveFundReward request)
    {
        var player = call.Player;
        Call.Require(player.IsOpen(SystemUnLockType.GrowthFund), reason: "there are no funds yet");
        var fund = TableMgr.Tables.TbFund.GetOrDefault((FundType)request.FundType) ?? throw new Refusal(ErrorCode.Error, $"there is no fund {request.FundType}");
        var (info, hasPaid) = (Funds.InfoOf(player, fund.FundType), ShopLimits.BuyCount(player.Data.ShopData, TableMgr.Tables.TbShopItem.Get(fund.ShopId)) > 0);
        var got = new Receipt();
        if (request.RecType == all)
        {
            for (var tier = 0; tier < fund.RequireNum.Count && fund.RequireNum[tier] <= info.Level; tier++)
            {
                Take(info.Rewards, fund.NoneReward, tier);
                if (hasPaid) Take(info.VipRewards, fund.HighReward, tier);
            }
            Call.Require(!got.IsEmpty, ErrorCode.RewardReceived);
        }
        else
        {
            Call.Require(request.RecType is free or paid && request.Index >= 0 && request.Index < fund.RequireNum.Count, reason: $"there is no reward {request.RecType} {request.Index}");
            Call.Require(request.RecType == free || hasPaid, ErrorCode.ShopItemUnPurchased);
            Call.Require(fund.RequireNum[request.Index] <= info.Level, ErrorCode.TaskProgressLimit);
            Call.Require(request.RecType == free ? Take(info.Rewards, fund.NoneReward, request.Index) : Take(info.VipRewards, fund.HighReward, request.Index), ErrorCode.RewardReceived);
        }
        return new() { DropDatas = { got.Gains }, Rewards = { info.Rewards }, VipRewards = { info.VipRewards } };

        bool Take(RepeatedField<int> taken, List<List<Item>> rewards, int tier)
        {
            if (taken.Contains(tier)) return false;
            taken.Add(tier);
            got.Add(player.Bag.Add(rewards[tier]));
            return true;
        }
    }
}

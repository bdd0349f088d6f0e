namespace Halvost.Server;

/// <summary>The farm: its plots, its thieves, its visitors.</summary>
sealed class FarmFeature : Feature
{
    public override void Create(Player player) => player.Data.FarmData = NewFarm();

    public override void NewDay(Player player, BegunDay day) => (player.Data.FarmData.FreeWaterCnt, player.Data.FarmData.FreeRefreshCnt) = (0, 0);

    /// <summary>What the clock has done. Farms of older versions had places for more thieves.</summary>
    public override void Refresh(Player player)
    {
        var thieves = player.Data.FarmData.ThiefData;
        while (thieves.Count > TableMgr.Tables.TbCommon.Data.MaxThiefNum) thieves.RemoveAt(thieves.Count - 1);
        MendTimes(player);
        if (OwnFarm.IsOpen(player)) OwnFarm.Live(player);
    }

    static void MendTimes(Player player)
    {
        var (farm, steal) = (player.Data.FarmData, TableMgr.Tables.TbCommon.Data.ThiefStealTime);
        foreach (var thief in farm.ThiefData) thief.StealEndTime = player.Mend(thief.StealEndTime, steal);
        foreach (var friend in player.Own.FarmFriends) friend.Since = player.Mend(friend.Since);
        foreach (var land in farm.LandData)
        {
            (land.GrowEndTime, land.WaterEndTime, land.StealEndTime) =
                (player.Mend(land.GrowEndTime, land.GrowTotalTime), player.Mend(land.WaterEndTime, land.GrowTotalTime), player.Mend(land.StealEndTime, steal));
            foreach (var entry in land.OperateLog) entry.OperateTime = player.Mend(entry.OperateTime);
        }
    }

    /// <summary>Whoever is here sees a thief come in the second in which he comes.</summary>
    public override void Tick(Player player)
    {
        if (OwnFarm.IsOpen(player) && OwnFarm.IsDue(player)) player.World.Do(player, call => OwnFarm.Live(call, player));
    }

    /// <summary>Pots and thieves of the club's path, however he came by them.</summary>
    public override void After(Call call, Player player)
    {
        if (!OwnFarm.IsOpen(player)) return;
        var (common, farm) = (TableMgr.Tables.TbCommon.Data, player.Data.FarmData);
        var (pots, thieves) = (common.InitialFlowerPot + player.Bag.Count(PropsType.FarmVipPot), common.InitialThiefNum + player.Bag.Count(PropsType.FarmVipThief));
        var closed = farm.LandData.Where(land => land.LandState == LandState.Locked && land.LandId <= pots).ToList();
        var others = farm.ThiefData.Where((thief, i) => !thief.Owned && i < thieves).ToList();
        foreach (var land in closed) land.LandState = LandState.Empty;
        foreach (var thief in others) thief.Owned = true;
        if (closed.Count + others.Count > 0) call.PushAfter(new S2CRefreshFarm { FarmModule = farm }, player);
    }

    public override IMessage Today(Player player) => new S2CRefreshFarm { FarmModule = player.Data.FarmData };

    /// <summary>The club's path is walked step by step.</summary>
    public override void Sell(Player player, CfgShopItem item) => Call.Require(
        item is not { Page: ShopItemPage.FarmVip, PriceDes: [_, > 0 and var before, ..] } || !ShopLimits.IsAllowed(player.Data.ShopData, TableMgr.Tables.TbShopItem.Get(before), player.Now),
        ErrorCode.ShopItemUnPurchased);

    public static FarmData NewFarm()
    {
        var (common, farm) = (TableMgr.Tables.TbCommon.Data, new FarmData());
        for (var i = 0; i < common.MaxFlowerPot; i++)
            farm.LandData.Add(new LandData { LandId = i + 1, LandState = i < common.InitialFlowerPot ? LandState.Empty : LandState.Locked });
        for (var i = 0; i < common.MaxThiefNum; i++) farm.ThiefData.Add(new ThiefData { Owned = i < common.InitialThiefNum });
        return farm;
    }
}

using Buf;
using Cfg;
using Cfg.Purchase;
using Google.Protobuf;
using Halvost.Rules;

namespace Halvost.Server;

/// <summary>The farm: its plots, its thieves, its visitors.</summary>
sealed class FarmFeature : Feature
{
    public override void Create(Player player) => player.Data.FarmData = NewFarm();

    public override void NewDay(Player player, BegunDay day) => (player.Data.FarmData.FreeWaterCnt, player.Data.FarmData.FreeRefreshCnt) = (0, 0);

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

using Buf;
using Cfg;
using Google.Protobuf;

namespace Halvost.Server;

/// <summary>The farm: its plots, its thieves, its visitors.</summary>
sealed class FarmFeature : Feature
{
    public override void Create(Player player) => player.Data.FarmData = NewFarm();

    public override void NewDay(Player player, BegunDay day) => (player.Data.FarmData.FreeWaterCnt, player.Data.FarmData.FreeRefreshCnt) = (0, 0);

    public override IMessage Today(Player player) => new S2CRefreshFarm { FarmModule = player.Data.FarmData };

    public static FarmData NewFarm()
    {
        var (common, farm) = (TableMgr.Tables.TbCommon.Data, new FarmData());
        for (var i = 0; i < common.MaxFlowerPot; i++)
            farm.LandData.Add(new LandData { LandId = i + 1, LandState = i < common.InitialFlowerPot ? LandState.Empty : LandState.Locked });
        for (var i = 0; i < common.MaxThiefNum; i++) farm.ThiefData.Add(new ThiefData { Owned = i < common.InitialThiefNum });
        return farm;
    }
}

namespace Halvost.Server;

/// <summary>Shops, summon counters and what purchases add up to.</summary>
sealed class ShopFeature : Feature
{
    public override void NewDay(Player player, BegunDay day)
    {
        var data = player.Data;
        data.ShopData.ShopDays.Clear();
        if (day.StartsWeek) data.ShopData.ShopWeeks.Clear();
        if (day.StartsMonth) data.ShopData.ShopMonths.Clear();
        data.ShopSummonData.VipSummonCount.Clear();
        data.ShopSummonData.VipSummonTime.Clear();
        data.TotalRechargeData.GotDailyFreeItem = false;
    }

    public override void Refresh(Player player)
    {
        player.Bag.OpenAll();
        var waits = player.Data.ShopSummonData.VipSummonTime;
        foreach (var kind in waits.Keys.ToList())
            if (TableMgr.Tables.TbAdConfig.GetByAdType(AdType.ShopEquip + kind) is { } ad) waits[kind] = player.Mend(waits[kind], ad.AdTime);
    }
}

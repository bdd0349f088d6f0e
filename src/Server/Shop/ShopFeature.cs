using Buf;
using Cfg;
using Halvost.Rules;

namespace Halvost.Server;

/// <summary>Shops, summon counters, the pass card and what purchases add up to.</summary>
sealed class ShopFeature : Feature
{
    // Of the daily page the first two rows are no discounts.
    const int rowsBeforeDiscounts = 2, dailySubPage = 1;

    public override void Create(Player player)
    {
        var data = player.Data;
        data.ShopData = new();
        data.ShopSummonData = new();
        data.SecretShopData = new();
        data.PassCardData = new();
        data.FirstChargeGot = new();
        data.TotalRechargeData = new();
        data.FundData = new();
        RenewGifts(data.SecretShopData);
    }

    public override void NewDay(Player player, BegunDay day)
    {
        var data = player.Data;
        data.ShopData.ShopDays.Clear();
        if (day.StartsWeek) data.ShopData.ShopWeeks.Clear();
        if (day.StartsMonth) data.ShopData.ShopMonths.Clear();
        data.ShopSummonData.VipSummonCount.Clear();
        data.ShopSummonData.VipSummonTime.Clear();
        data.TotalRechargeData.GotDailyFreeItem = false;
        data.SecretShopData.IapTotalToday = 0;
        RenewGifts(data.SecretShopData);
    }

    public override void Refresh(Player player) => player.Bag.OpenAll();

    /// <summary>An entry for each discount row. The window reads the first one without looking whether it is there.</summary>
    static void RenewGifts(SecretShopData data)
    {
        var rows = TableMgr.Tables.TbShopItem.DataList.Count(row => row is { Page: ShopItemPage.SecretShop, SubPage: dailySubPage }) - rowsBeforeDiscounts;
        data.IapSecretShopDayGifts.Clear();
        data.IapSecretShopDayGifts.Add(Enumerable.Repeat(0, Math.Max(1, rows)));
    }
}

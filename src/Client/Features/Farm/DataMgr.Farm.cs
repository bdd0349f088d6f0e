using Cfg.Flower;

namespace Halvost.Game;

public sealed partial class DataMgr
{
    /// <summary>Seconds between two looks at the clock.</summary>
    const double farmTick = 1;

    Tween? farmTimer;

    public void RefFarmMallRedPoint() => Badge(CheckFarmMallBadge).Ask();

    public void RefFarmRedPoint() => Badge(CheckFarmBadge).Ask();

    /// <summary>Plots ripen and are robbed while the player is elsewhere.</summary>
    public void StartFarmTimer()
    {
        farmTimer?.Kill();
        farmTimer = Tween.DelayedCall(farmTick, CheckFarmBadge).SetUpdate(true).SetLoops(-1);
    }

    [Badge(PropsType.Seed)]
    void CheckFarmBadge()
    {
        var isOpen = IsOpen(SystemUnLockType.FlowerRoom);
        Show(RedDotMgr.FarmStatue, isOpen && (GetDisplayland() is { LandState: LandState.Mature or LandState.Stealing } || IsOwnSeed() && HasEmptyLand()));
        Show(RedDotMgr.FarmVisitFree, isOpen && FarmService.Inst.Data.FreeRefreshCnt < TableMgr.Tables.TbCommon.Data.FreeVisitLimit && FarmService.Inst.GetThiefToWork() > 0);
    }

    /// <summary>The plot that tells most about the farm; null when there is none.</summary>
    public LandData? GetDisplayland()
    {
        // Asked each second: their enumerator would be garbage.
        var lands = FarmService.Inst.Data.LandData;
        LandData? shown = null;
        for (var i = 0; i < lands.Count; i++)
        {
            var land = lands[i];
            Plots.Check(land, TimeHelper.GetTimeStamp());
            if (shown is null || land.LandState > shown.LandState || land.LandState == shown.LandState && land.PlantId > shown.PlantId) shown = land;
        }
        return shown;
    }

    public bool IsOwnSeed()
    {
        foreach (var seed in TableMgr.Tables.TbSeed.DataList)
            if (GetPropsNum(PropsType.Seed, seed.Id).Sign > 0) return true;
        return false;
    }

    public bool HasEmptyLand()
    {
        var lands = FarmService.Inst.Data.LandData;
        for (var i = 0; i < lands.Count; i++)
            if (lands[i].LandState == LandState.Empty) return true;
        return false;
    }

    public CfgGreenHouseVIP GetFarmVip(out int exp) => TableMgr.Tables.TbGreenHouseVIP.GetByExp((int)GetPropsNum(PropsType.GreenHouseVIPExp), out exp);

    /// <summary>A pet's value in a duel of the farm.</summary>
    /// <param name="level">0 for the player's own pet at its level.</param>
    public BigInteger GetFarmStatsValue(int petId, StatsType type, int level = 0, IDictionary<int, string>? owner = null)
    {
        const int one = 10000;
        var value = GetPetStatsValue(petId, type, level, owner);
        return TableMgr.Tables.TbCommon.Data.FarmStatsMultiply.TryGetValue(type, out var share) ? value * share / one : value;
    }

    [Badge]
    void CheckFarmMallBadge()
    {
        var (isOpen, goods) = (IsOpen(SystemUnLockType.FlowerRoom), TableMgr.Tables.TbShopItem);
        Show(RedDotMgr.FarmShopPageMall, isOpen && goods.OfPage(ShopItemPage.FarmDay).Any(i => i.BuyType == ShopBuyType.Free && ShopAllowBuy(i)));
        // The offers of the second kind follow one another: each opens when the one before it is sold out.
        Show(RedDotMgr.FarmShopPageVip, isOpen && goods.OfPage(ShopItemPage.FarmVip).Any(i => i.BuyType == ShopBuyType.Free && ShopAllowBuy(i) && (i.SubPage == 0 || i.SubPage == 1 && !IsFarmOfferLocked(i))));
    }

    /// <summary>The offer before it on the club's path can still be bought.</summary>
    public bool IsFarmOfferLocked(Cfg.Purchase.CfgShopItem offer) =>
        offer.PriceDes.ElementAtOrDefault(1) is var before and > 0 && TableMgr.Tables.TbShopItem.GetOrDefault(before) is { } earlier && ShopAllowBuy(earlier);
}

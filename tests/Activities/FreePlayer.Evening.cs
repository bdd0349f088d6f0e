namespace Halvost.Tests.Activities;

// What he has left lying there by day.
sealed partial class FreePlayer
{
    /// <summary>Looks into every corner, and again as long as something calls him: one thing leads to another.</summary>
    public void TakeRest()
    {
        const int rounds = 5;
        for (var round = 0; round == 0 || round < rounds && Badges().Any(); round++)
        {
            TakeAll();
            Shop();
            MeetOthers();
            GoOut();
            Trade(1);
            TakePresents();
            Summon(fewest: 1);
            Grow(Until(visits.Length - 1).TotalSeconds);
            while (All.TbRelic.DataList.Find(relic => Own.IsRelicWorthRaising(relic.Id)) is { } cheap) BuyRelic("relic levels", cheap.Id, Own.GetRelicLevel(cheap.Id));
            foreach (var hero in Own.NewLeaders.ToList()) Own.CheckNewLeaders(hero);
            foreach (var outfit in Own.NewLeaderSkins.ToList()) Own.CheckNewLeadersSkin(outfit);
            foreach (var deco in Own.NewPlayerDecos.ToList()) Own.CheckPlayerDeco(deco);
        }
    }

    void TakePresents()
    {
        foreach (var gift in All.TbShopItem.OfPage(ShopItemPage.FarmVip).Where(gift => gift.BuyType == ShopBuyType.Free))
            if (IsOpen(SystemUnLockType.FlowerRoom) && Own.ShopAllowBuy(gift) && !Own.IsFarmOfferLocked(gift)) Claim("farm club", ShopService.Inst.RequestShopBuy(gift.Id, shows: false));
        if (IsOpen(SystemUnLockType.TraitStage) && !StageService.Inst.StageData.GotTraitDailyItem) Claim("dream's gift", StageService.Inst.RequestFreeItem());
        if (IsOpen(SystemUnLockType.Ranking))
            foreach (var stage in All.TbRankLeader.DataList.Where(row => Rankings.IsClaimable(row.Stage)).ToList()) Claim("legends", Rankings.RequestReceiveTopRankingReward(false, stage.Stage));
        if (!IsOpen(SystemUnLockType.Mine)) return;
        var (done, claimed) = (MineService.Inst.Data.DailyProgressMap, MineService.Inst.Data.DailyReceiveIds);
        var tasks = All.TbAssignmentDayMine.DataList.Where(task => task.ReceiveType != 2 && !claimed.Contains(task.Id) && done.TryGetValue(task.Id, out var count) && count >= task.NumRequire).Select(task => task.Id).ToList();
        if (tasks.Count > 0) Claim("mine's tasks", MineService.Inst.RequestTileMapReceiveDaily(tasks));
    }
}

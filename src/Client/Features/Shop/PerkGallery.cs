namespace Halvost.UI;

/// <summary>The privilege shop: pages before anything is bought, and with everything running.</summary>
static class PerkGallery
{
    const int DaysWithPurchase = 4;

    static async Task Open(int page, Action<S2CServerLogin>? change = null)
    {
        GalleryPlayer.Enter(change);
        GalleryPlayer.Answer<C2SShopBuy>(request => new S2CShopBuy
        {
            ShopData = new() { ShopDays = { [request.Id] = 1 } }, DropDatas = { TableMgr.Tables.TbShopItem.Get(request.Id).ShopItems.Select(item => new DeltaProps { Id = item.Id, Num = $"{item.Num}" }) },
        });
        await UniWindowHelper.OpenWindowAsync(new UISecretShop.Args(page));
    }

    /// <summary>Bought two days ago; the VIP card's reward is taken, the others wait, and so do two of the discounts.</summary>
    static void Owner(S2CServerLogin login)
    {
        var (now, day) = ((int)TimeHelper.GetTimeStamp(), (int)GameCalendar.Day);
        var today = (int)GameCalendar.DayStart(now);
        login.ShopData = new()
        {
            Shops = { [DataMgr.VipCardId] = 1 },
            ShopDays = { [Row(1, 2)] = 1, [Row(4, 0)] = 1 },
            ShopTimes = { [DataMgr.MonthCardId] = today + 28 * day, [ShopLimits.WeekGift] = today + 5 * day },
        };
        login.SecretShopData = new() { VipCardRecTime = now, IapTotal6Cnt = DaysWithPurchase, IapTotalRewards = { 1 }, IapSecretShopDayGifts = { 0, 1, 1 } };
    }

    static int Row(int subPage, int place) => TableMgr.Tables.TbShopItem.OfPage(ShopItemPage.SecretShop).Where(row => row.SubPage == subPage).ElementAt(place).Id;

    [GalleryEntry("perks", Seconds = 0.6)]
    static Task Deals(GalleryStage stage) => Open(UISecretShop.PageDay);

    [GalleryEntry("perks-running", Seconds = 0.6)]
    static Task Running(GalleryStage stage) => Open(UISecretShop.PageDay, Owner);

    [GalleryEntry("perks-days", Seconds = 0.6)]
    static Task Days(GalleryStage stage) => Open(UISecretShop.PageTotalIap, Owner);

    /// <summary>One card claimed today, one to be claimed, one for sale.</summary>
    [GalleryEntry("perks-cards", Seconds = 0.6)]
    static Task Cards(GalleryStage stage) => Open(UISecretShop.PageVipCard, Owner);

    [GalleryEntry("perks-rules", Seconds = 0.6)]
    static async Task Rules(GalleryStage stage)
    {
        await Open(UISecretShop.PageDay);
        await UniWindowHelper.OpenWindowAsync<UISecretShopInfo>();
    }

    static async Task OpenFirst(int pack, Action<S2CServerLogin>? change = null)
    {
        await MainGallery.Open(change);
        await UniWindowHelper.OpenWindowAsync(new UIFirstCharge.Args(pack));
    }

    /// <summary>The first one is bought and has brought two gifts; the last one is not open yet.</summary>
    [GalleryEntry("first-charge", Seconds = 0.8)]
    static Task FirstCharge(GalleryStage stage) => OpenFirst(0, login =>
    {
        login.SystemUnlockData.UnlockedSystems.Remove((int)SystemUnLockType.FinalCharge);
        GalleryPlayer.SetProp(login, PropsType.FirstChargeGift, 1, 1);
        login.FirstChargeGot = new() { RewardRecord = { [(int)SystemUnLockType.FirstCharge] = new() { Record = { [1] = 1, [2] = 1 } } } };
    });

    [GalleryEntry("first-charge-new", Seconds = 0.8)]
    static Task FirstChargeNew(GalleryStage stage) => OpenFirst(0);

    [GalleryEntry("first-charge-second", Seconds = 0.8)]
    static Task SecondCharge(GalleryStage stage) => OpenFirst(1);

    [GalleryEntry("first-charge-final", Seconds = 0.8)]
    static Task FinalCharge(GalleryStage stage) => OpenFirst(2);

    [GalleryEntry("hero-card", Seconds = 0.8)]
    static async Task HeroCard(GalleryStage stage)
    {
        await OpenFirst(0);
        await UniWindowHelper.OpenWindowAsync(new UIPassCardLeaderInfo.Args(TableMgr.Tables.TbLeader.DataList[3].Id));
    }

    /// <summary>As a tap on his picture among other goods shows him.</summary>
    [GalleryEntry("hero-card-owned", Seconds = 0.8)]
    static async Task OwnedHeroCard(GalleryStage stage)
    {
        var hero = TableMgr.Tables.TbLeader.DataList[2].Id;
        await OpenFirst(0, login => login.RoleData = new() { UsingRoleId = hero, RolesDetail = { [hero] = new() { Id = hero, Level = 12, Star = 1 } } });
        UniWindowHelper.ShowResTips(TableMgr.Tables.TbProps.Get(PropsType.Leader, hero)!.Id, default);
    }

    static async Task OpenFunds(Action<S2CServerLogin>? change = null)
    {
        await MainGallery.Open(login =>
        {
            login.FundData = new()
            {
                Datas =
                {
                    [(int)FundType.FundEquipmentEnhance] = new() { Level = 63, Rewards = { 0, 1 }, VipRewards = { 0 } },
                    [(int)FundType.FundDungeonGem] = new() { Level = 5, Rewards = { 0, 1 } },
                    [(int)FundType.FundDungeonMine] = new() { Level = 214 },
                },
            };
            change?.Invoke(login);
        });
        await UniWindowHelper.OpenWindowAsync<UIFund>();
    }

    [GalleryEntry("funds", Seconds = 0.8)]
    static Task Funds(GalleryStage stage) => OpenFunds();

    /// <summary>Half of it claimed, and bought in.</summary>
    [GalleryEntry("fund", Seconds = 0.8)]
    static async Task Fund(GalleryStage stage)
    {
        var fund = TableMgr.Tables.TbFund.Get(FundType.FundEquipmentEnhance);
        await OpenFunds(login => login.ShopData = new() { Shops = { [fund.ShopId] = 1 } });
        await UniWindowHelper.OpenWindowAsync(new UIFundDetail.Args(fund));
    }

    [GalleryEntry("fund-new", Seconds = 0.8)]
    static async Task FundNew(GalleryStage stage)
    {
        await OpenFunds();
        await UniWindowHelper.OpenWindowAsync(new UIFundDetail.Args(TableMgr.Tables.TbFund.Get(FundType.FundDungeonGold)));
    }

    static IEnumerable<DeltaProps> Drops(IEnumerable<Item> items) => items.Select(item => new DeltaProps { Id = item.Id, Num = $"{item.Num}" });

    /// <summary>Today's gems fly from the month card into the purse.</summary>
    [GalleryEntry("film-card", Seconds = 0.3)]
    static async Task FilmCard(GalleryStage stage)
    {
        await Open(UISecretShop.PageVipCard, Owner);
        await UniWindowHelper.OpenWindowAsync<UIFloat>();
        GalleryPlayer.Answer<C2SSecretCardReward>(_ =>
        {
            var data = SecretShopService.Inst.Data.Clone();
            data.MonthCardRecTime = (int)TimeHelper.GetTimeStamp();
            return new S2CSecretCardReward { SecretShopData = data, DropDatas = { Drops(TableMgr.Tables.TbCommon.Data.MonthDayProp) } };
        });
        await Tasks.Delay(0.2);
        await GalleryFinger.Tap(UniWindowHelper.GetWindow<UISecretShop>()!.Comps.mSecretShopPrivilegeStyle2CompsMonth.mPerkBtnCompsBuy.mBtnBuy.Node);
    }

    /// <summary>All that a fund holds is fetched at once.</summary>
    [GalleryEntry("film-fund", Seconds = 0.3)]
    static async Task FilmFund(GalleryStage stage)
    {
        await Fund(stage);
        await UniWindowHelper.OpenWindowAsync<UIFloat>();
        GalleryPlayer.Answer<C2SReceiveFundReward>(_ => new S2CReceiveFundReward
        {
            Rewards = { 0, 1, 2, 3 }, VipRewards = { 0, 1, 2, 3 }, DropDatas = { Drops(TableMgr.Tables.TbFund.Get(FundType.FundEquipmentEnhance).HighReward[2]) },
        });
        await Tasks.Delay(0.2);
        await GalleryFinger.Tap(UniWindowHelper.GetWindow<UIFundDetail>()!.Comps.mBtnAllRec.Node);
    }
}

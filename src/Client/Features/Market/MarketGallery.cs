namespace Halvost.UI;

/// <summary>The market at several times of its week.</summary>
static class MarketGallery
{
    static GameMarketData Data => DataMgr.Inst.Data.GameMarketData;

    /// <param name="levels">Of the workbenches.</param>
    /// <param name="abilities">How many the market has learnt, in the order of the table.</param>
    /// <param name="seconds">That it has been at work.</param>
    static async Task<UIGameMarketMain> Open(int[] levels, int abilities = 0, long coins = 0, int seconds = 0, int away = 60, Action<S2CServerLogin>? change = null)
    {
        await MainGallery.Open(login =>
        {
            foreach (var (type, index) in ((PropsType, int)[])[(PropsType.Skill, 1), (PropsType.Pet, 1), (PropsType.Weapon, 1)])
                if (TableMgr.Tables.TbProps.DataList.Find(item => item.Type == type) is { } item) GalleryPlayer.SetProp(login, type, 3, item.Index);
            change?.Invoke(login);
        });
        GalleryPlayer.Answer<C2SShopBuy>(request =>
        {
            var row = TableMgr.Tables.TbShopItem.Get(request.Id);
            return new S2CShopBuy
            {
                ShopData = ShopService.Inst.Data,
                DropDatas = { row.ShopItems.Select(item => new DeltaProps { Id = item.Id, Num = $"{item.Num}" }) },
                CostDatas = { row.PropPrice.Select(item => new DeltaProps { Id = item.Id, Num = $"{item.Num}" }) },
            };
        });
        var now = TimeHelper.GetTimeStamp();
        var goods = Data.ShopItems;
        DataMgr.Inst.Data.GameMarketData = new()
        {
            Coins = coins, Points = 130, EndTimeStamp = now + 5 * GameCalendar.Day, OfflineStartTime = now - away, ShopItems = goods, ShopDay = GameCalendar.DayNumber(now),
            Ability = [.. TableMgr.Tables.TbMarketAbility.DataList.Take(abilities).Select(ability => ability.Id)],
        };
        for (var type = 0; type < levels.Length; type++)
            if (levels[type] > 0) Data.WorkbenchDatas[type] = (levels[type], levels[type] < 10 ? 1 : 3);
        var sim = new MarketSim(Data, new Random(5));
        if (seconds > 0) Data.WorkerData.ForEach(MarketSim.OpenBox);
        sim.Advance(seconds);
        Data.Coins = coins;
        await UniWindowHelper.OpenWindowAsync<UIFloat>();
        await UniWindowHelper.OpenWindowAsync<UITips>();
        var window = (UIGameMarketMain)(await UniWindowHelper.OpenWindowAsync<UIGameMarketMain>())!;
        await Tasks.Delay(0.1);
        return window;
    }

    static Task<UIGameMarketMain> OpenBusy(int away = 60) => Open([24, 19, 12, 1], 13, 412_000, 64, away);

    static async Task Tab(int index, Action? change = null)
    {
        var window = await OpenBusy();
        change?.Invoke();
        await GalleryFinger.Tap(window.Comps.mMarketTabCompsItemList[index].Root);
    }

    static async Task Touch(UIGameMarketMain window, int bench) => await GalleryFinger.Tap(window.Comps.mMarketWorkbenchCompsBenches[bench].mBtnBench.Node);

    [GalleryEntry("market", Seconds = 0.6)]
    static Task Busy(GalleryStage stage) => OpenBusy();

    /// <summary>Nothing but an empty place, and a box.</summary>
    [GalleryEntry("market-new", Seconds = 2.6)]
    static Task New(GalleryStage stage) => Open([]);

    [GalleryEntry("market-tasks", Seconds = 0.5)]
    static Task Quests(GalleryStage stage) => Tab(1, () =>
    {
        Data.CompletedQuestIds.AddRange([1, 2, 3]);
        Data.ItemSaleNum[1] = 12;
    });

    [GalleryEntry("market-shop", Seconds = 0.5)]
    static Task Shop(GalleryStage stage) => Tab(2, () => Data.ShopItems[1].IsBought = true);

    [GalleryEntry("market-over", Seconds = 0.5)]
    static Task Done(GalleryStage stage) => Open([60, 60, 60, 60], 20, 9_000_000_000_000, 50);

    [GalleryEntry("market-unlock", Seconds = 0.6)]
    static async Task Unlock(GalleryStage stage) => await Touch(await Open([12], 3, 700, 30), 1);

    static async Task<UIGameMarketMain> AskForBench()
    {
        var window = await Open([12], 3, 900, 30);
        await Touch(window, 1);
        await Tasks.Delay(0.4);
        return window;
    }

    [GalleryEntry("market-bench", Seconds = 1.4)]
    static async Task Opened(GalleryStage stage) => await GalleryFinger.Tap((await AskForBench()).Comps.mBtnUnlock.Node);

    [GalleryEntry("film-market-bench", Seconds = 0.1)]
    static async Task Opens(GalleryStage stage)
    {
        var window = await AskForBench();
        stage.Roll();
        await GalleryFinger.Tap(window.Comps.mBtnUnlock.Node);
    }

    [GalleryEntry("market-upgrade", Seconds = 0.6)]
    static async Task Upgrade(GalleryStage stage) => await Touch(await OpenBusy(), 1);

    [GalleryEntry("market-shut", Seconds = 0.4)]
    static async Task Shut(GalleryStage stage) => await Touch(await Open([12], 3, 700, 30), 2);

    [GalleryEntry("market-chest", Seconds = 0.6)]
    static async Task Chest(GalleryStage stage)
    {
        await OpenBusy();
        await UniWindowHelper.OpenWindowAsync(new UIFlyChest.Args(IsMarket: true));
    }

    /// <summary>Four sales of a busy market, and what they bring.</summary>
    [GalleryEntry("film-market-sales", Seconds = 0.1)]
    static Task Sales(GalleryStage stage) => OpenBusy();

    [GalleryEntry("film-market-box", Seconds = 0.1)]
    static async Task Box(GalleryStage stage)
    {
        var window = await Open([1]);
        await Tasks.Delay(2.5);
        stage.Roll();
        await GalleryFinger.Tap(window.FindTarget(GuidePlace.WorkerBox)!);
    }

    /// <summary>Held, the button raises on and on.</summary>
    [GalleryEntry("film-market-raise", Seconds = 0.1)]
    static async Task Raise(GalleryStage stage)
    {
        var window = await OpenBusy();
        await Touch(window, 0);
        await Tasks.Delay(0.3);
        stage.Roll();
        Input.Press(GalleryFinger.At(window.Comps.mBtnUpgrade.Node));
        await Tasks.Delay(1.5);
        Input.Release(GalleryFinger.At(window.Comps.mBtnUpgrade.Node));
    }

    /// <summary>The button that takes the income of ten hours.</summary>
    static async Task<Node> Earned()
    {
        await OpenBusy(36_000);
        return (await GalleryPlayer.Sees<UIMarketOffline>()).Comps.mBtnClose.Node;
    }

    [GalleryEntry("film-market-claim", Seconds = 0.1)]
    static async Task Claim(GalleryStage stage)
    {
        var claim = await Earned();
        stage.Roll();
        await GalleryFinger.Tap(claim);
    }

    [GalleryEntry("market-income", Seconds = 0.7)]
    static Task Income(GalleryStage stage) => OpenBusy(36_000);

    [GalleryEntry("market-bonus", Seconds = 0.7)]
    static async Task Bonus(GalleryStage stage)
    {
        await GalleryFinger.Tap(await Earned());
        await Tasks.Delay(1.6);
    }
}

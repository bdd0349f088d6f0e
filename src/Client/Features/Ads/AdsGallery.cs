namespace Halvost.UI;

/// <summary>Videos for rewards.</summary>
static class AdsGallery
{
    /// <summary>Double speed, offered on the home screen.</summary>
    [GalleryEntry("video-prompt", Seconds = 0.8)]
    static async Task Prompt(GalleryStage stage)
    {
        await MainGallery.Open();
        await UniWindowHelper.OpenWindowAsync(new UICommAdTip.Args(UniWindowHelper.GetWindow<UIMain>(), TableMgr.Tables.TbAdConfig.GetByAdType(AdType.BattleSpeedX2)));
    }

    [GalleryEntry("video-simulated", Seconds = 0.8)]
    static async Task Simulated(GalleryStage stage)
    {
        GalleryPlayer.Enter();
        await UniWindowHelper.OpenWindowAsync<UIAdSimulation>();
    }

    // ---- blessings ----

    static async Task Bless(int packs, params (int Taken, int Today, int Left)[] blessings)
    {
        await MainGallery.Open(login =>
        {
            login.ShopData = new();
            foreach (var id in TableMgr.Tables.TbCommon.Data.AdBuffShopIds.Take(packs)) login.ShopData.Shops[id] = 1;
            login.BattleBlessingData = new();
            for (var i = 0; i < blessings.Length; i++)
                login.BattleBlessingData.BuffData[(int)StatsSources.BlessingTypes[i]] = new() { TotalCnt = blessings[i].Taken, DayCnt = blessings[i].Today, Time = (int)TimeHelper.GetTimeStamp() + blessings[i].Left };
        });
        GalleryPlayer.Answer<C2SReceiveBattleBlessings>(request =>
        {
            var data = BattleBlessingsService.Inst.Data.Clone();
            var blessing = data.BuffData[request.Type];
            (blessing.TotalCnt, blessing.DayCnt, blessing.Time) = (blessing.TotalCnt + 1, blessing.DayCnt + 1, (int)TimeHelper.GetTimeStamp() + 3600);
            return new S2CReceiveBattleBlessings { BattleBlessingData = data };
        });
        await UniWindowHelper.OpenWindowAsync<UIAdBuffer>();
    }

    [GalleryEntry("blessings", Seconds = 0.6)]
    static Task Blessings(GalleryStage stage) => Bless(0, (0, 0, 0), (0, 0, 0), (0, 0, 0));

    [GalleryEntry("blessings-active", Seconds = 0.6)]
    static Task BlessingsActive(GalleryStage stage) => Bless(2, (7, 1, 2711), (165, 4, 0), (20, 2, 0));

    [GalleryEntry("blessings-all-packs", Seconds = 0.6)]
    static Task BlessingsAllPacks(GalleryStage stage) => Bless(3, (30, 1, 0), (40, 4, 59), (200, 2, 5000));

    [GalleryEntry("blessing-rank", Seconds = 0.6)]
    static async Task Rank(GalleryStage stage)
    {
        await Bless(1, (7, 1, 0), (7, 1, 0), (7, 1, 0));
        await UniWindowHelper.OpenWindowAsync<UIAdVip>();
    }

    /// <summary>One that reaches its next level.</summary>
    [GalleryEntry("film-blessing", Seconds = 0.1)]
    static async Task Film(GalleryStage stage)
    {
        await Bless(0, (2, 0, 0), (0, 0, 0), (0, 0, 0));
        await Tasks.Delay(0.5);
        await GalleryFinger.Tap(UniWindowHelper.GetWindow<UIAdBuffer>()!.Comps.mBlessingCellCompsCellList[0].mBtnFree.Node);
    }
}

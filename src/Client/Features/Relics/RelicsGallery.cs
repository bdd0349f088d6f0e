namespace Halvost.UI;

/// <summary>Relics, by how many of them the player has.</summary>
static class RelicsGallery
{
    const RelicType Video = RelicType.Pottery, Money = RelicType.RubyNecklace, Pack = RelicType.ChickenCushion;

    static readonly RelicType[] seven =
        [RelicType.AncientCoins, RelicType.Topaz, RelicType.CatFigurine, RelicType.HotSeat, RelicType.SacredNecklace, RelicType.KitsuneMask, RelicType.TomeOfDisorder];

    static int Id(RelicType type) => TableMgr.Tables.TbRelic.DataList.First(relic => relic.Type == type).Id;

    /// <summary>The page as the tab bar opens it.</summary>
    /// <param name="drawn">How many relics he has found.</param>
    /// <param name="top">All he has are at their highest level.</param>
    /// <param name="lacks">One that nothing but money brings.</param>
    static async Task Open(int coins, int drawn, RelicType[] used, bool top = false, RelicType? lacks = null)
    {
        await MainGallery.Open(login =>
        {
            GalleryPlayer.SetProp(login, PropsType.RelicCoin, coins);
            var relics = TableMgr.Tables.TbRelic.DataList.FindAll(relic => !relic.IsLent && relic.Type != lacks && (top || relic.LockCfg.LockType == LockType.None));
            for (var i = 0; i < Math.Min(drawn, relics.Count); i++) GalleryPlayer.SetProp(login, PropsType.Relic, top ? 30 : 1 + (drawn - i) / 2, relics[i].Id);
        });
        GalleryPlayer.Answer<C2SShopBuy>(request =>
        {
            var row = TableMgr.Tables.TbShopItem.Get(request.Id);
            return new S2CShopBuy
            {
                DropDatas = { row.ShopItems.Select(item => new DeltaProps { Id = item.Id, Num = $"{item.Num}" }) },
                CostDatas = { row.PropPrice.Select(item => new DeltaProps { Id = item.Id, Num = $"{item.Num}" }) },
            };
        });
        foreach (var relic in used) DataMgr.Inst.SetUsingRelicId(Id(relic));
        await UniWindowHelper.OpenWindowAsync<UITips>();
        OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Slime, UISlimeTab.Relics);
        await GalleryPlayer.Sees<UIRelic>();
    }

    static Task Middle(int coins = 1280) => Open(coins, 14, [RelicType.AncientCoins, RelicType.Topaz, RelicType.CatFigurine]);

    [GalleryEntry("relics", Seconds = 0.4)]
    static Task Relics(GalleryStage stage) => Middle();

    [GalleryEntry("relics-none", Seconds = 0.4)]
    static Task None(GalleryStage stage) => Open(40, 0, []);

    [GalleryEntry("relics-complete", Seconds = 0.4)]
    static Task Complete(GalleryStage stage) => Open(123_456, 28, seven, true);

    /// <summary>Nothing is left to unearth, and one is for sale.</summary>
    [GalleryEntry("relics-last", Seconds = 0.4)]
    static Task Last(GalleryStage stage) => Open(123_456, 28, seven, true, Money);

    /// <summary>The next one comes to light.</summary>
    [GalleryEntry("relic-found", Seconds = 1.4)]
    static async Task Found(GalleryStage stage)
    {
        await Middle();
        await GalleryFinger.Tap(UniWindowHelper.GetWindow<UIRelic>()!.Comps.mBtnDraw.Node);
    }

    [GalleryEntry("relics-all", Seconds = 0.5)]
    static async Task All(GalleryStage stage)
    {
        await Middle();
        await GalleryFinger.Tap(UniWindowHelper.GetWindow<UIRelic>()!.Comps.mBtnCollect.Node);
    }

    static async Task Select(RelicType relic)
    {
        var row = TableMgr.Tables.TbRelic.Get(Id(relic));
        await UniWindowHelper.OpenWindowAsync(new UIRelicSelect.Args(TableMgr.Tables.TbRelicClass.Get(row.Class), row.Id));
    }

    [GalleryEntry("relic", Seconds = 0.5)]
    static async Task Used(GalleryStage stage)
    {
        await Middle();
        await Select(RelicType.CatFigurine);
    }

    [GalleryEntry("relic-expensive", Seconds = 0.5)]
    static async Task Expensive(GalleryStage stage)
    {
        await Middle(3);
        await Select(RelicType.SlimeFigurine);
    }

    [GalleryEntry("relic-top", Seconds = 0.5)]
    static async Task Top(GalleryStage stage)
    {
        await Open(500, 28, [], true);
        await Select(RelicType.SacredNecklace);
    }

    [GalleryEntry("relic-not-found", Seconds = 0.5)]
    static async Task NotFound(GalleryStage stage)
    {
        await Middle();
        await Select(RelicType.PearlNecklace);
    }

    [GalleryEntry("relic-video", Seconds = 0.5)]
    static async Task ForVideo(GalleryStage stage)
    {
        await Middle();
        await Select(Video);
    }

    [GalleryEntry("relic-money", Seconds = 0.5)]
    static async Task ForMoney(GalleryStage stage)
    {
        await Middle();
        await Select(Money);
    }

    [GalleryEntry("relic-pack", Seconds = 0.5)]
    static async Task InPack(GalleryStage stage)
    {
        await Middle();
        await Select(Pack);
    }
}

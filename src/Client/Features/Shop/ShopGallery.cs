namespace Halvost.UI;

/// <summary>The shop and its summons.</summary>
static class ShopGallery
{
    static async Task<UIShop> Open(int page, Action<S2CServerLogin>? change = null)
    {
        await MainGallery.Open(login =>
        {
            login.AssignmentData = new() { CurId = TableMgr.Tables.TbAssignment.DataList.First(task => task.TaskActionType == TaskActionType.ShopGet).Id };
            login.ShopSummonData = new() { Exp = { [0] = 900, [1] = 30, [2] = 100_000 } };
            GalleryPlayer.SetProp(login, PropsType.SkillTicket, 22);
            GalleryPlayer.SetProp(login, PropsType.MagicGearTicket, 4);
            GalleryPlayer.SetProp(login, PropsType.StarAsh, 55);
            change?.Invoke(login);
        });
        GalleryPlayer.Answer<C2SShopSummon>(request =>
        {
            var reply = Draw(request.PropType, request.Count);
            var ticket = ItemShopGreenBtnComps.TicketTypes[Array.IndexOf(ItemShopGreenBtnComps.PropsTypes, (PropsType)request.PropType)];
            if (request.CostType == 0) reply.CostDatas.Add(new DeltaProps { Id = TableMgr.Tables.TbProps.Get(ticket, 0)!.Id, Num = $"{request.Count}" });
            return reply;
        });
        await UniWindowHelper.OpenWindowAsync(new UIShop.Args(page));
        return UniWindowHelper.GetWindow<UIShop>()!;
    }

    /// <summary>Common things, and something rarer now and then.</summary>
    static S2CShopSummon Draw(int kind, int count)
    {
        var things = TableMgr.Tables.TbProps.DataList.Where(p => kind == (int)PropsType.Gear ? p.Type is PropsType.Weapon or PropsType.Armor : (int)p.Type == kind).ToList();
        var reply = new S2CShopSummon { ShopSummonData = new() { Exp = { [0] = 935, [1] = 41, [2] = 100_035 } } };
        for (var i = 0; i < count; i++)
        {
            var most = i % 11 == 7 ? RarityType.Epic : i % 5 == 3 ? RarityType.Rare : i % 3 == 1 ? RarityType.Uncommon : RarityType.Common;
            var some = things.Where(p => p.Rarity == most).ToList();
            reply.DropDatas.Add(new DeltaProps { Id = some[i % some.Count].Id, Num = "1" });
        }
        return reply;
    }

    [GalleryEntry("shop", Seconds = 0.6)]
    static Task Summons(GalleryStage stage) => Open(10);

    /// <summary>Somebody who has just come here, with his first tickets.</summary>
    [GalleryEntry("shop-new", Seconds = 0.6)]
    static Task New(GalleryStage stage) => Open(10, login =>
    {
        login.ShopSummonData = new();
        login.SystemUnlockData.UnlockedSystems.Remove((int)SystemUnLockType.PetSummon);
        login.SystemUnlockData.UnlockedSystems.Remove((int)SystemUnLockType.GearSummon);
        GalleryPlayer.SetProp(login, PropsType.Gem, 60);
    });

    [GalleryEntry("shop-week-card", Seconds = 0.6)]
    static Task WeekCard(GalleryStage stage) => Open(10, login =>
    {
        var now = (int)TimeHelper.GetTimeStamp();
        login.ShopData = new() { ShopTimes = { [DataMgr.WeekCardId] = now + 500_000 } };
        login.ShopSummonData.VipSummonCount.Add(new Dictionary<int, int> { [2] = 1, [0] = 3 });
        login.ShopSummonData.VipSummonTime[2] = now + 400;
    });

    [GalleryEntry("shop-gifts", Seconds = 0.6)]
    static Task Gifts(GalleryStage stage) => Open(11);

    /// <summary>The smallest pack was bought before.</summary>
    [GalleryEntry("shop-gems", Seconds = 0.6)]
    static Task Gems(GalleryStage stage) => Open(12, login => login.ShopData = new() { PurchaseHistory = { [TableMgr.Tables.TbShopItem.OfPage(ShopItemPage.Purchase)[0].Id] = 1 } });

    [GalleryEntry("shop-restock", Seconds = 0.6)]
    static async Task Restock(GalleryStage stage)
    {
        await MineGallery.Open();
        await UniWindowHelper.OpenWindowAsync(new UIShopResPop.Args(TableMgr.Tables.TbProps.Get(PropsType.Pickaxe, 0)!));
    }

    /// <summary>Two packs in a line, one in a box.</summary>
    [GalleryEntry("shop-pop-gift", Seconds = 1)]
    static Task PopGift(GalleryStage stage) => Over<UIShopPopGift>();

    [GalleryEntry("merge-pack", Seconds = 1.9)]
    static Task MergePack(GalleryStage stage) => Over<UIAutoMergeAdvPack>();

    [GalleryEntry("shop-first-hero", Seconds = 0.8)]
    static Task FirstHero(GalleryStage stage) => Over(new UIShopRreview.Args(TableMgr.Tables.TbProps.Get(TableMgr.Tables.TbCommon.Data.FirstBuyReward.DropsId).Index), 12);

    [GalleryEntry("shop-voucher", Seconds = 0.6)]
    static Task Voucher(GalleryStage stage) => Over(new UIShopTicketTip.Args(TableMgr.Tables.TbShopItem.OfPage(ShopItemPage.Purchase)[0]), 12);

    [GalleryEntry("shop-video-summon", Seconds = 0.6)]
    static Task VideoSummon(GalleryStage stage) => Over(new UIShopGetAd.Args(UIShop.ShopGetItem_Pet), 10);

    /// <param name="page">Of the shop; 0 for the home screen.</param>
    static async Task Over<T>(WindowArgs<T>? given = null, int page = 0) where T : UIWindow
    {
        if (page == 0) await MainGallery.Open();
        else await Open(page);
        await UniWindowHelper.OpenWindowAsync(given);
    }

    [GalleryEntry("shop-stardust", Seconds = 0.6)]
    static Task Stardust(GalleryStage stage) => Open(13);

    [GalleryEntry("summon-odds", Seconds = 0.6)]
    static async Task Odds(GalleryStage stage)
    {
        var shop = await Open(10);
        await Tasks.NextFrame();
        await GalleryFinger.Tap(shop.Panels[2].mBtnRule.Node);
    }

    static async Task Summon(int panel, bool isFirst, int tickets = 22)
    {
        var shop = await Open(10, login => GalleryPlayer.SetProp(login, PropsType.SkillTicket, tickets));
        await shop.GetItem(isFirst, panel);
    }

    /// <summary>The first cards are being turned.</summary>
    [GalleryEntry("summon-reveal", Seconds = 1.1)]
    static Task Reveal(GalleryStage stage) => Summon(UIShop.ShopGetItem_Skill, true);

    [GalleryEntry("summon-skills", Seconds = 5)]
    static Task Skills(GalleryStage stage) => Summon(UIShop.ShopGetItem_Skill, true);

    [GalleryEntry("summon-pets", Seconds = 9)]
    static Task Pets(GalleryStage stage) => Summon(UIShop.ShopGetItem_Pet, false);

    /// <summary>What would go on with gems asks first.</summary>
    [GalleryEntry("summon-auto", Seconds = 0.5)]
    static Task Auto(GalleryStage stage) => Ask(tickets: 0, buttons => buttons.mBtnAuto.Node);

    [GalleryEntry("summon-out", Seconds = 0.5)]
    static Task Out(GalleryStage stage) => Ask(tickets: 11, buttons => buttons.mItemShopGreenBtnCompsGet35.mBtnGet.Node);

    static async Task Ask(int tickets, Func<UIShopGetComps, Node> button)
    {
        await Summon(UIShop.ShopGetItem_Skill, true, tickets);
        await UniWindowHelper.OpenWindowAsync<UITips>();
        var buttons = UniWindowHelper.GetWindow<UIShopGet>()!.Comps;
        while (!buttons.mTransButtons.IsActive) await Tasks.NextFrame();
        await Tasks.NextFrame();
        await GalleryFinger.Tap(button(buttons));
    }

    /// <summary>Back in the shop, at a new level.</summary>
    [GalleryEntry("summon-level", Seconds = 1.2)]
    static async Task Level(GalleryStage stage)
    {
        var shop = await Open(10);
        await Tasks.Delay(0.3);
        shop.Panels[0].ExpAnim(PropsType.Skill, 60);
    }
}

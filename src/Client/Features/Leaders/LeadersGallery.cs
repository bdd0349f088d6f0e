namespace Halvost.UI;

/// <summary>Heroes, by what the player has made of them.</summary>
static class LeadersGallery
{
    static int Hero(int index) => TableMgr.Tables.TbLeader.DataList[index].Id;

    /// <summary>The character page as the tab bar opens it.</summary>
    /// <param name="level">Of the hero in use, by his stars.</param>
    static async Task Open(int level, int star, Action<S2CServerLogin>? change = null)
    {
        await MainGallery.Open(login =>
        {
            login.RoleData = new() { UsingRoleId = Hero(0), RolesDetail = { [Hero(0)] = new() { Id = Hero(0), Level = level, Star = star } } };
            change?.Invoke(login);
        });
        await UniWindowHelper.OpenWindowAsync<UITips>();
        OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Slime, UISlimeTab.Leader);
        await GalleryPlayer.Sees<UISlime>();
    }

    [GalleryEntry("hero", Seconds = 0.4)]
    static Task Middle(GalleryStage stage) => Open(24, 2, login =>
    {
        login.MagicPropsData = new() { UsingWeaponId = 6, UsingArmorId = 4, WeaponsLevel = { [6] = 12 }, ArmorsLevel = { [4] = 7 } };
    });

    [GalleryEntry("hero-new", Seconds = 0.4)]
    static Task New(GalleryStage stage) => Open(1, 0, login =>
    {
        foreach (var system in (ReadOnlySpan<SystemUnLockType>)[SystemUnLockType.RoleSkill, SystemUnLockType.Weapon, SystemUnLockType.Armor]) login.SystemUnlockData.UnlockedSystems.Remove((int)system);
    });

    [GalleryEntry("hero-stats", Seconds = 0.4)]
    static async Task Stats(GalleryStage stage)
    {
        await Middle(stage);
        await GalleryFinger.Tap(UniWindowHelper.GetWindow<UISlime>()!.Comps.mBtnStats.Node);
    }

    [GalleryEntry("hero-tip", Seconds = 0.4)]
    static async Task Tip(GalleryStage stage)
    {
        await Middle(stage);
        await GalleryFinger.Tap(UniWindowHelper.GetWindow<UISlime>()!.Comps.mLeaderSkillInfoCompsSkillInfo.mSlimeEffectCompsEffList[3].Root);
    }

    // ---- the selection ----

    /// <summary>By leader: his level and stars, his outfit, or nothing for who is not owned.</summary>
    static async Task<UILeaderSelect> Select(int selected, int crystals = 900, int tears = 34, int shards = 30, int gems = 1280)
    {
        await Open(24, 2, login =>
        {
            Own(1, 10, 0);
            Own(2, LeaderGrowth.LastCap, TableMgr.Tables.TbCommon.Data.LeaderMaxBreak);
            GalleryPlayer.SetProp(login, PropsType.Crystal, crystals);
            GalleryPlayer.SetProp(login, PropsType.Teardrop, tears);
            GalleryPlayer.SetProp(login, PropsType.CP, 41);
            GalleryPlayer.SetProp(login, PropsType.Gem, gems);
            GalleryPlayer.SetProp(login, PropsType.LeaderSkinShards, shards);
            login.PropsData.Props[TableMgr.Tables.TbLeader.DataList[0].Skins[0]] = "1";

            void Own(int index, int level, int star) => login.RoleData.RolesDetail[Hero(index)] = new() { Id = Hero(index), Level = level, Star = star };
        });
        GalleryPlayer.Answer<C2SRoleUpgrade>(request =>
        {
            var role = RoleService.Inst.RoleData.RolesDetail[request.Id].Clone();
            role.Level += request.AddLevel;
            return new S2CRoleUpgrade { RoleDetail = role, DropDatas = { new DeltaProps { Id = TableMgr.Tables.TbProps.Get(PropsType.CP, 0)!.Id, Num = $"{request.AddLevel}" } } };
        });
        GalleryPlayer.Answer<C2SRoleBreakthrough>(request =>
        {
            var role = RoleService.Inst.RoleData.RolesDetail[request.Id].Clone();
            role.Star++;
            return new S2CRoleBreakthrough { RoleDetail = role };
        });
        await UniWindowHelper.OpenWindowAsync<UILeaderSelect>();
        var window = UniWindowHelper.GetWindow<UILeaderSelect>()!;
        await Tasks.NextFrame();
        if (selected > 0) await GalleryFinger.Tap(window.Comps.mLeaderInfoCompsLeaderList[selected].Root);
        return window;
    }

    [GalleryEntry("heroes", Seconds = 0.5)]
    static Task InUse(GalleryStage stage) => Select(0);

    [GalleryEntry("heroes-cap", Seconds = 0.5)]
    static Task AtCap(GalleryStage stage) => Select(1);

    [GalleryEntry("heroes-top", Seconds = 0.5)]
    static Task AtTop(GalleryStage stage) => Select(2);

    [GalleryEntry("heroes-buy", Seconds = 0.5)]
    static Task ForGems(GalleryStage stage) => Select(3);

    [GalleryEntry("heroes-buy-question", Seconds = 0.5)]
    static async Task Question(GalleryStage stage)
    {
        var window = await Select(3, gems: 4200);
        await Tasks.NextFrame();
        await GalleryFinger.Tap(window.Comps.mBtnBuy.Node);
    }

    [GalleryEntry("heroes-locked", Seconds = 0.5)]
    static Task NotOwned(GalleryStage stage) => Select(5);

    [GalleryEntry("heroes-poor", Seconds = 0.5)]
    static Task Poor(GalleryStage stage) => Select(0, crystals: 12);

    [GalleryEntry("heroes-hold", Seconds = 0.1)]
    static async Task Hold(GalleryStage stage)
    {
        var window = await Select(0, crystals: 2000);
        Input.Press(GalleryFinger.At(window.Comps.mBtnUpgrade.Node));
        await Tasks.Delay(0.38);
    }

    [GalleryEntry("heroes-risen", Seconds = 0.5)]
    static async Task Risen(GalleryStage stage)
    {
        var window = await Select(0, crystals: 2000);
        await GalleryFinger.Tap(window.Comps.mBtnUpgrade.Node);
    }

    /// <summary>The points of some levels on their way.</summary>
    [GalleryEntry("film-heroes-points", Seconds = 0.05)]
    static async Task Points(GalleryStage stage)
    {
        var window = await Select(0, crystals: 2000);
        await Tasks.NextFrame();
        await GalleryFinger.Tap(window.Comps.mBtnUpgrade.Node);
    }

    [GalleryEntry("outfits", Seconds = 0.5)]
    static async Task Outfits(GalleryStage stage)
    {
        var window = await Select(0, shards: 64);
        await GalleryFinger.Tap(window.Comps.mLeaderSkillInfoCompsSkillInfo2.mBtnSkins.Node);
        await Tasks.NextFrame();
        await GalleryFinger.Tap(window.Comps.mBtnSkinRight.Node);
    }

    [GalleryEntry("outfits-bonus", Seconds = 0.5)]
    static async Task OutfitBonus(GalleryStage stage)
    {
        var window = await Select(0);
        await GalleryFinger.Tap(window.Comps.mLeaderSkillInfoCompsSkillInfo2.mBtnSkins.Node);
        await Tasks.NextFrame();
        await GalleryFinger.Tap(window.Comps.mBtnSkinInfo.Node);
    }

    // ---- the great moments, each at its second opening ----

    static async Task Again<T>(WindowArgs<T>? given = null) where T : UIWindow
    {
        await Select(0);
        await UniWindowHelper.OpenWindowAsync(given);
        await Tasks.Delay(0.6);
        UniWindowHelper.CloseWindow<T>();
        await Tasks.NextFrame();
        await UniWindowHelper.OpenWindowAsync(given);
    }

    [GalleryEntry("hero-obtained", Seconds = 2.2)]
    static Task Obtained(GalleryStage stage) => Again(new UILeaderNewObtain.Args(Hero(3)));

    [GalleryEntry("hero-effect", Seconds = 1.2)]
    static Task Effect(GalleryStage stage) => Again(new UILeaderNewEff.Args(Hero(0), 20));

    [GalleryEntry("hero-skill", Seconds = 1.2)]
    static Task Skill(GalleryStage stage) => Again(new UILeaderNewEff.Args(Hero(3), 5));

    [GalleryEntry("hero-star", Seconds = 1.2)]
    static Task Star(GalleryStage stage) => Again(new UILeaderNewStar.Args(Hero(0)));

    [GalleryEntry("hero-help", Seconds = 2)]
    static Task Help(GalleryStage stage) => Again<UILeaderHelp>();
}

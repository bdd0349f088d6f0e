namespace Halvost.UI;

/// <summary>Cards of players, settings and decoration.</summary>
static class PlayerGallery
{
    /// <summary>Somebody who has come far, with six skills of six families.</summary>
    internal static S2CGetPlayerInfo Record(int uid = 7, string name = "Moonberry")
    {
        var tables = TableMgr.Tables;
        var heads = tables.TbProps.OfType(PropsType.Head);
        var info = new S2CGetPlayerInfo
        {
            BaseData = new()
            {
                PlayerUid = uid, NickName = name, HeadId = heads[uid % heads.Count].Id, HeadBoxId = tables.TbProps.OfType(PropsType.HeadBox)[uid % 7].Id,
                TitleId = tables.TbPlayerTitle.DataList[uid % 3].Id, LeaderId = tables.TbLeader.DataList[uid % 6].Id, Power = "9040000000000", Region = "London",
            },
            EquipmentEnhanceData = new(), TraitData = new(),
        };
        foreach (var row in tables.TbStats.DataList) info.Stats[(int)row.StatsType] = row.IsRatio ? "12500" : "48200000";
        foreach (var type in Enum.GetValues<EquipmentType>())
        {
            info.UsingEquipments[(int)type] = 34 - (int)type * 7;
            info.EquipmentEnhanceData.TypeEnhanceData[(int)type] = new() { Levels = { 23, 18, 4, 0, 12, 50 } };
        }
        foreach (var skill in tables.TbSkill.DataList.Where(s => s.Valid && tables.TbSkillStrategy.GetOrDefault(s.StrategyType) is not null).GroupBy(s => s.StrategyType).Take(6))
            info.SkillIds[skill.Last().Id] = 30 - info.SkillIds.Count * 4;
        foreach (var pet in tables.TbPet.DataList.Where(p => p.Valid).TakeLast(5)) info.PetIds[pet.Id] = 14 + info.PetIds.Count;
        info.WeaponId[tables.TbWeapon.DataList[^1].Id] = 12;
        info.ArmorId[tables.TbArmor.DataList[^2].Id] = 7;
        foreach (var flower in (ReadOnlySpan<PropsType>)[PropsType.FlowerUncommon, PropsType.FlowerEpic])
        {
            var traits = info.TraitData.Info[(int)flower] = new();
            for (var i = 0; i < 6 - traits.EntryInfo.Count && i < 6 - ((int)flower % 3); i++)
            {
                var row = tables.TbTraitEntry.DataList[(i * 3 + (int)flower) % tables.TbTraitEntry.DataList.Count];
                traits.EntryInfo.Add(new TraitEntry { Id = row.Id, QualifyIndex = i % row.QualityInterval.Count, Num = "100" });
            }
        }
        return info;
    }

    static async Task<UIUserInfo> Card(S2CGetPlayerInfo record, int page = 0)
    {
        await MainGallery.Open();
        await UniWindowHelper.OpenWindowAsync(new UIUserInfo.Args(record));
        await Tasks.Delay(0.3);
        var window = UniWindowHelper.GetWindow<UIUserInfo>()!;
        if (page > 0) await GalleryFinger.Tap(window.Comps.mSubTabPlayInfoCompsPlayInfo.mBtnTabList[page].Node);
        await Tasks.Delay(0.1);
        return window;
    }

    [GalleryEntry("player", Seconds = 0.5)]
    static Task Player(GalleryStage stage) => Card(Record());

    [GalleryEntry("player-party", Seconds = 0.5)]
    static Task Party(GalleryStage stage) => Card(Record(), 1);

    [GalleryEntry("player-family", Seconds = 0.5)]
    static async Task Family(GalleryStage stage)
    {
        var window = await Card(Record(), 1);
        await GalleryFinger.Tap(window.Comps.mSubTabPlayInfoCompsPlayInfo.mSystemWithCellsCompsStrategyList[1].mSystemWithCellCompsCeilList[0].mBtnRarity.Node);
    }

    [GalleryEntry("player-traits", Seconds = 0.5)]
    static Task Traits(GalleryStage stage) => Card(Record(), 2);

    [GalleryEntry("player-stats", Seconds = 0.5)]
    static Task Stats(GalleryStage stage) => Card(Record(), 3);

    [GalleryEntry("player-stats-meaning", Seconds = 0.5)]
    static async Task Meaning(GalleryStage stage)
    {
        var window = await Card(Record(), 3);
        await GalleryFinger.Tap(window.Comps.mSubTabPlayInfoCompsPlayInfo.mBtnStatsList[1].Node);
    }

    /// <summary>Nothing but a uid: all that a record may lack is shown as empty.</summary>
    [GalleryEntry("player-new", Seconds = 0.5)]
    static Task New(GalleryStage stage) => Card(new() { BaseData = new() { PlayerUid = 10012, HeadId = TableMgr.Tables.TbInitial.Data.InitialHead.Id, LeaderId = TableMgr.Tables.TbLeader.DataList[0].Id, Power = "820" } }, 1);

    // ---- settings ----

    static async Task<UISetting> Settings(Action<S2CServerLogin>? change = null, int tab = 0)
    {
        await MainGallery.Open(change);
        GalleryPlayer.Answer<C2SPlayerNickNameUpdate>(request => new S2CPlayerNickNameUpdate { BaseData = new(UserService.Inst.PlayerData.BaseData) { NickName = request.NickName } });
        await UniWindowHelper.OpenWindowAsync<UISetting>();
        await Tasks.Delay(0.3);
        var window = UniWindowHelper.GetWindow<UISetting>()!;
        await GalleryFinger.Tap(window.Comps.mBtnTabList[tab].Node);
        await Tasks.Delay(0.1);
        return window;
    }

    [GalleryEntry("settings-player", Seconds = 0.4)]
    static Task Own(GalleryStage stage) => Settings();

    [GalleryEntry("settings", Seconds = 0.4)]
    static async Task Switches(GalleryStage stage) => await GalleryFinger.Tap((await Settings(tab: 1)).Comps.mSubTabSetCompsSet.mItemToggleCompsMusic.mBtnSwitch.Node);

    [GalleryEntry("settings-code", Seconds = 0.4)]
    static async Task Code(GalleryStage stage) => await GalleryFinger.Tap((await Settings(tab: 1)).Comps.mSubTabSetCompsSet.mBtnCode.Node);

    static async Task Name(Action<S2CServerLogin> change) => await GalleryFinger.Tap((await Settings(change)).Comps.mSubTabPlayInfoCompsPlayer.mBtnName.Node);

    [GalleryEntry("settings-name", Seconds = 0.4)]
    static async Task FirstName(GalleryStage stage)
    {
        await Name(login => login.PlayerData.BaseData.NickName = "");
        await GalleryFinger.Tap(UniWindowHelper.GetWindow<UISetting>()!.Comps.mNamePanelCompsName.mBtnRandom.Node);
    }

    [GalleryEntry("settings-name-poor", Seconds = 0.4)]
    static Task PoorName(GalleryStage stage) => Name(login => GalleryPlayer.SetProp(login, PropsType.Gem, 99));

    [GalleryEntry("language", Seconds = 0.4)]
    static async Task Language(GalleryStage stage)
    {
        await MainGallery.Open();
        await UniWindowHelper.OpenWindowAsync<UISettingLanguage>();
    }

    [GalleryEntry("language-tip", Seconds = 0.4)]
    static async Task LanguageTip(GalleryStage stage)
    {
        await MainGallery.Open();
        await UniWindowHelper.OpenWindowAsync(new UISettingLanguageTip.Args(L10nHelper.Korean));
    }

    [GalleryEntry("host-log", Seconds = 0.4)]
    static async Task HostLog(GalleryStage stage)
    {
        await MainGallery.Open();
        foreach (var message in (string[])["OnCvSdkInit", "onLoginSuccessful", "onAdInit"]) SdkMgr.Inst.Note(message);
        await UniWindowHelper.OpenWindowAsync<UISdkLog>();
    }

    // ---- decoration ----

    static async Task Deco(int tab, int cell)
    {
        await MainGallery.Open(login =>
        {
            var props = TableMgr.Tables.TbProps;
            foreach (var (type, count) in (ReadOnlySpan<(PropsType, int)>)[(PropsType.Head, 5), (PropsType.HeadBox, 3), (PropsType.PlayerTitle, 1)])
                for (var i = 0; i < count; i++) login.PropsData.Props[props.OfType(type)[i].Id] = "1";
            login.PlayerData.BaseData.HeadId = props.OfType(PropsType.Head)[0].Id;
        });
        GalleryPlayer.Answer<C2SChangeUsingPlayerDeco>(request => new S2CChangeUsingPlayerDeco { PlayerBaseData = new(UserService.Inst.PlayerData.BaseData) { HeadBoxId = request.UsingHeadBoxId } });
        HandleDropsEvent.Send([new() { Id = TableMgr.Tables.TbProps.OfType(PropsType.HeadBox)[3].Id, Num = "1" }]);
        await UniWindowHelper.OpenWindowAsync<UIPlayerDeco>();
        await Tasks.Delay(0.3);
        var comps = UniWindowHelper.GetWindow<UIPlayerDeco>()!.Comps;
        await GalleryFinger.Tap(comps.mBtnTabList[tab].Node);
        await Tasks.Delay(0.1);
        IReadOnlyList<IDecoCell>[] cells = [comps.mDecoHeadCompsHeadList, comps.mDecoHeadBoxCompsHeadBoxList, comps.mDecoPlayerTitleCompsPlayerTitleList];
        if (cell >= 0) await GalleryFinger.Tap(cells[tab][cell].Root);
    }

    [GalleryEntry("decoration", Seconds = 0.4)]
    static Task Heads(GalleryStage stage) => Deco(0, -1);

    [GalleryEntry("decoration-locked", Seconds = 0.4)]
    static Task LockedHead(GalleryStage stage) => Deco(0, 9);

    [GalleryEntry("decoration-frames", Seconds = 0.4)]
    static Task Frames(GalleryStage stage) => Deco(1, 2);

    [GalleryEntry("decoration-titles", Seconds = 0.4)]
    static Task Titles(GalleryStage stage) => Deco(2, 0);
}

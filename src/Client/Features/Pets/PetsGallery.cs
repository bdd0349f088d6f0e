namespace Halvost.UI;

/// <summary>Pets, by how many of them the player has.</summary>
static class PetsGallery
{
    /// <summary>The page as the tab bar opens it.</summary>
    /// <param name="owned">How many of the listed ones, from the first on.</param>
    static async Task<UIPet> Open(int owned, int slots, params int[] used)
    {
        var pets = TableMgr.Tables.TbPet.DataList.FindAll(pet => pet.Valid);
        await MainGallery.Open(login =>
        {
            login.PetData = new() { PetSiteCount = slots };
            for (var i = 0; i < 5; i++) login.PetData.UsingPetIds.Add(i < used.Length ? pets[used[i]].Id : 0);
            for (var i = 0; i < owned; i++)
            {
                login.PetData.PetsLevel[pets[i].Id] = i == 0 ? 100 : 1 + (owned - i) * 2;
                GalleryPlayer.SetProp(login, PropsType.Pet, i % 3 == 0 ? 24 : i % 4, pets[i].Id);
            }
        });
        GalleryPlayer.Answer<C2SUsingPetsUpdate>(_ => new S2CUsingPetsUpdate());
        GalleryPlayer.Answer<C2SPetUpgrade>(request =>
        {
            var reply = new S2CPetUpgrade();
            foreach (var pet in pets)
                if (request.Id == 0 ? DataMgr.Inst.CheckPetCanUpgrade(pet.Id) : pet.Id == request.Id) reply.PetsLevel[pet.Id] = DataMgr.Inst.GetPetLevel(pet.Id) + 1;
            return reply;
        });
        await UniWindowHelper.OpenWindowAsync<UITips>();
        OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Pet);
        return await GalleryPlayer.Sees<UIPet>();
    }

    static Task<UIPet> Middle() => Open(17, 4, 0, 14, 2, 9);

    [GalleryEntry("pets", Seconds = 0.4)]
    static Task Pets(GalleryStage stage) => Middle();

    /// <summary>Every place is taken, by the largest.</summary>
    [GalleryEntry("pets-late", Seconds = 0.4)]
    static Task Late(GalleryStage stage) => Open(28, 5, 27, 23, 19, 7, 25);

    /// <summary>One pet and one place.</summary>
    [GalleryEntry("pets-new", Seconds = 0.4)]
    static Task New(GalleryStage stage) => Open(1, 1);

    [GalleryEntry("pets-pick", Seconds = 0.4)]
    static async Task Pick(GalleryStage stage)
    {
        var window = await Middle();
        await GalleryFinger.Tap(window.Comps.mPropCompsPetList[4].mOBtnUp.Node);
    }

    [GalleryEntry("pets-family", Seconds = 0.4)]
    static async Task Family(GalleryStage stage)
    {
        var window = await Middle();
        await GalleryFinger.Tap(window.Comps.mSkillStrategyNumCompsActiveStrategyList[0].mBtnRarity.Node);
    }

    [GalleryEntry("pets-upgraded", Seconds = 1)]
    static async Task Upgraded(GalleryStage stage)
    {
        var window = await Middle();
        await GalleryFinger.Tap(window.Comps.mBtnUpgradeAll.Node);
    }

    static async Task Info(int index, bool onlyShow)
    {
        await Middle();
        await UniWindowHelper.OpenWindowAsync(new UIPetInfo.Args(DataMgr.Inst.Pets.Listed[index], onlyShow));
    }

    [GalleryEntry("pet-info", Seconds = 0.5)]
    static Task InfoOwned(GalleryStage stage) => Info(3, false);

    [GalleryEntry("pet-info-locked", Seconds = 0.5)]
    static Task InfoLocked(GalleryStage stage) => Info(22, false);

    [GalleryEntry("pet-info-top", Seconds = 0.5)]
    static Task InfoTop(GalleryStage stage) => Info(0, true);

    /// <summary>Turned by a tap on one of the family whom he has not yet.</summary>
    [GalleryEntry("pet-info-turned", Seconds = 0.5)]
    static async Task InfoTurned(GalleryStage stage)
    {
        await Info(16, false);
        await Tasks.Delay(0.5);
        await GalleryFinger.Tap(UniWindowHelper.GetWindow<UIPetInfo>()!.Comps.mOwnPropsCompsPropsList[2].mBtnRarity.Node);
    }

    [GalleryEntry("pet-families", Seconds = 0.5)]
    static async Task Families(GalleryStage stage)
    {
        await Middle();
        await UniWindowHelper.OpenWindowAsync<UIPetStrategy>();
        await Tasks.Delay(0.4);
        await GalleryFinger.Tap(UniWindowHelper.GetWindow<UIPetStrategy>()!.Comps.mSkillStrategyCompsStrategyList[1].mTmpName.Node);
    }
}

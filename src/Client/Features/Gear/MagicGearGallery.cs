namespace Halvost.UI;

/// <summary>Magic weapons and armours, by how many of them the player has.</summary>
static class MagicGearGallery
{
    /// <param name="levels">Of the pieces from the first on.</param>
    static async Task<UIEquipment> Open(PropsType kind, int used, params int[] levels)
    {
        await MainGallery.Open(login =>
        {
            login.MagicPropsData = new() { UsingWeaponId = used, UsingArmorId = used };
            for (var i = 0; i < levels.Length; i++)
            {
                (login.MagicPropsData.WeaponsLevel[i + 1], login.MagicPropsData.ArmorsLevel[i + 1]) = (levels[i], levels[i]);
                GalleryPlayer.SetProp(login, kind, i % 3 == 0 ? 34 : i, i + 1);
            }
        });
        GalleryPlayer.Answer<C2SUsingMagicPropsUpdate>(_ => new S2CUsingMagicPropsUpdate());
        GalleryPlayer.Answer<C2SMagicPropsUpgrade>(request =>
        {
            var (gear, reply) = (request.IsWeapon ? DataMgr.Inst.Weapons : DataMgr.Inst.Armors, new S2CMagicPropsUpgrade());
            foreach (var (id, level) in gear.Levels)
                if (request.Id == 0 ? gear.CanUpgrade(id) : id == request.Id) reply.MagicPropsLevel[id] = level + 1;
            return reply;
        });
        await UniWindowHelper.OpenWindowAsync<UITips>();
        await UniWindowHelper.OpenWindowAsync(new UIEquipment.Args(kind));
        await Tasks.Delay(0.3);
        return UniWindowHelper.GetWindow<UIEquipment>()!;
    }

    static Task<UIEquipment> Middle(PropsType kind) => Open(kind, 4, 31, 26, 18, 14, 9, 3);

    [GalleryEntry("gear-weapons", Seconds = 0.5)]
    static Task Weapons(GalleryStage stage) => Middle(PropsType.Weapon);

    [GalleryEntry("gear-armours", Seconds = 0.5)]
    static Task Armours(GalleryStage stage) => Middle(PropsType.Armor);

    /// <summary>The only one, not in use yet, with copies for more.</summary>
    [GalleryEntry("gear-first", Seconds = 0.5)]
    static Task First(GalleryStage stage) => Open(PropsType.Weapon, 0, 1);

    [GalleryEntry("gear-not-owned", Seconds = 0.5)]
    static async Task NotOwned(GalleryStage stage) => await GalleryFinger.Tap((await Middle(PropsType.Weapon)).Comps.mPropCompsEquipList[9].mBtnEquip.Node);

    [GalleryEntry("gear-top", Seconds = 0.5)]
    static Task Top(GalleryStage stage) => Open(PropsType.Armor, 10, 100, 100, 100, 100, 88, 72, 65, 41, 30, 100);

    [GalleryEntry("gear-upgraded", Seconds = 1)]
    static async Task Upgraded(GalleryStage stage) => await GalleryFinger.Tap((await Middle(PropsType.Weapon)).Comps.mBtnAllAddLv.Node);

    [GalleryEntry("gear-info", Seconds = 0.5)]
    static async Task Info(GalleryStage stage)
    {
        await Middle(PropsType.Weapon);
        UniWindowHelper.CloseWindow<UIEquipment>();
        UniWindowHelper.ShowResTips(TableMgr.Tables.TbProps.Get(PropsType.Weapon, 4)!.Id, default);
    }
}

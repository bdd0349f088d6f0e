namespace Halvost.UI;

/// <summary>Enhancing, by what the selected place asks for.</summary>
static class EnhanceGallery
{
    static async Task<UIEquipmentEnhance> Open(int pos, int gold, EquipmentType type = EquipmentType.Weapon, Action<EnhanceData>? change = null)
    {
        var places = new EnhanceData { Levels = { 23, 10, 4, 50, 0, 0 }, BreakNums = { 2, 0, 0, 4, 0, 0 } };
        change?.Invoke(places);
        await MainGallery.Open(login =>
        {
            login.EquipmentEnhanceData = new();
            for (var i = 0; i < 4; i++) login.EquipmentEnhanceData.TypeEnhanceData[i] = places.Clone();
            GalleryPlayer.SetProp(login, PropsType.Gold, gold);
            GalleryPlayer.SetProp(login, PropsType.WeaponEnhanceScroll, 36);
        });
        GalleryPlayer.Answer<C2SEquipmentEnhance>(request =>
        {
            places.Levels[request.Pos] += request.AddLevel;
            return new S2CEquipmentEnhance { EquipType = request.EquipmentType, EnhanceData = places.Clone() };
        });
        GalleryPlayer.Answer<C2SEquipmentEnhanceBreak>(request =>
        {
            places.BreakNums[request.Pos]++;
            return new S2CEquipmentEnhanceBreak { EnhanceData = places.Clone() };
        });
        await UniWindowHelper.OpenWindowAsync<UITips>();
        await UniWindowHelper.OpenWindowAsync(new UIEquipmentEnhance.Args(type));
        var window = UniWindowHelper.GetWindow<UIEquipmentEnhance>()!;
        window.SetSelectingPos(pos);
        return window;
    }

    [GalleryEntry("enhance", Seconds = 0.6)]
    static Task Affordable(GalleryStage stage) => Open(0, 2_000_000);

    [GalleryEntry("enhance-expensive", Seconds = 0.6)]
    static Task Expensive(GalleryStage stage) => Open(2, 900, EquipmentType.Shield);

    [GalleryEntry("enhance-break", Seconds = 0.6)]
    static Task Break(GalleryStage stage) => Open(1, 2_000_000);

    /// <summary>The worn piece is too low for the next break.</summary>
    [GalleryEntry("enhance-break-locked", Seconds = 0.6)]
    static Task BreakLocked(GalleryStage stage) => Open(2, 2_000_000, EquipmentType.Necklace, places => (places.Levels[2], places.BreakNums[2]) = (30, 2));

    [GalleryEntry("enhance-top", Seconds = 0.6)]
    static Task Top(GalleryStage stage) => Open(3, 2_000_000);

    [GalleryEntry("enhance-locked", Seconds = 0.6)]
    static Task Locked(GalleryStage stage) => Open(5, 2_000_000, EquipmentType.Ring);

    [GalleryEntry("enhance-first", Seconds = 0.6)]
    static Task First(GalleryStage stage) => Open(0, 2_000_000, EquipmentType.Ring, places => places.Levels[0] = places.BreakNums[0] = 0);

    [GalleryEntry("enhance-info", Seconds = 0.5)]
    static async Task Info(GalleryStage stage)
    {
        var window = await Open(0, 2_000_000);
        await Tasks.Delay(0.4);
        await GalleryFinger.Tap(window.Comps.mEquipmentEnhanceCompsEnhanceList[3].mBtnInfo.Node);
    }

    /// <summary>A level has just been reached.</summary>
    [GalleryEntry("enhance-success", Seconds = 0.15)]
    static async Task Success(GalleryStage stage)
    {
        var window = await Open(0, 2_000_000);
        await Tasks.Delay(0.4);
        await GalleryFinger.Tap(window.Comps.mBtnBed.Node);
    }

    /// <summary>The finger stays down.</summary>
    [GalleryEntry("enhance-hold", Seconds = 0.9)]
    static async Task Hold(GalleryStage stage)
    {
        var window = await Open(0, 2_000_000_000);
        await Tasks.Delay(0.4);
        Input.Press(GalleryFinger.At(window.Comps.mBtnBed.Node));
    }

    [GalleryEntry("enhance-breakthrough", Seconds = 0.2)]
    static async Task Breakthrough(GalleryStage stage)
    {
        var window = await Open(1, 2_000_000);
        await Tasks.Delay(0.4);
        await GalleryFinger.Tap(window.Comps.mBtnBed.Node);
    }
}

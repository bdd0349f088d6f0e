namespace Halvost.UI;

/// <summary>Steps of lessons over the home screen, and the hands that follow the main task.</summary>
static class GuideGallery
{
    const int First = 101, Merge = 103, Defeat = 2201, Hints = 201;

    static async Task Open(int step, Action<S2CServerLogin>? change = null, Func<CfgGuideStep, CfgGuideStep>? edit = null)
    {
        await MainGallery.Open(login =>
        {
            login.SystemUnlockData.UnlockedSystems.Clear();
            login.StageData = new() { CurMainStageId = 1, MaxPassedStageIds = { [(int)StageType.Main] = 0 } };
            login.AssignmentData = new() { CurId = 1 };
            for (var type = 0; type < 4; type++)
                login.CombineData.Packets[type] = new() { UsingIndex = type == 0 ? 0 : -1, Cells = { type == 0 ? 1 : 0, 0, 0, 0, 0, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1 } };
            change?.Invoke(login);
        });
        if (!GuideMgr.Exists) SingletonRegistry.Create<GuideMgr>();
        var row = TableMgr.Tables.TbGuideStep.Get(step);
        await UniWindowHelper.OpenWindowAsync(new UIGuide.Args(edit?.Invoke(row) ?? row));
    }

    [GalleryEntry("guide-click", Seconds = 1.2)]
    static Task Click(GalleryStage stage) => Open(First);

    [GalleryEntry("guide-drag", Seconds = 1)]
    static Task Drag(GalleryStage stage) => Open(Merge, login =>
    {
        login.AssignmentData = new() { CurId = 2 };
        for (var i = 1; i < 4; i++) login.CombineData.Packets[0].Cells[i] = 1;
    });

    [GalleryEntry("guide-talk", Seconds = 0.8)]
    static Task Talk(GalleryStage stage) => Open(Defeat);

    [GalleryEntry("guide-show", Seconds = 2.4)]
    static Task Show(GalleryStage stage) => Open(Defeat + 1, login => login.StageData.CurMainInLoop = true);

    /// <summary>The other side.</summary>
    [GalleryEntry("guide-talk-right", Seconds = 0.8)]
    static Task TalkRight(GalleryStage stage) => Open(Defeat, edit: row => row with { ActionParams = [row.ActionParams[0], row.ActionParams[1], "1", .. row.ActionParams[3..]] });

    [GalleryEntry("hint-board", Seconds = 1)]
    static Task Board(GalleryStage stage) => Open(Hints);

    [GalleryEntry("hint-merge", Seconds = 1)]
    static Task Merging(GalleryStage stage) => Open(Hints, login =>
    {
        login.AssignmentData = new() { CurId = 2 };
        for (var i = 1; i < 4; i++) login.CombineData.Packets[0].Cells[i] = 1;
    });

    [GalleryEntry("hint-reward", Seconds = 1)]
    static Task Reward(GalleryStage stage) => Open(Hints, login => login.AssignmentData.Progress = 3);

    [GalleryEntry("hint-shop", Seconds = 1)]
    static Task Shop(GalleryStage stage) => Open(Hints, login =>
    {
        login.SystemUnlockData.UnlockedSystems.Add((int)SystemUnLockType.Shop);
        login.AssignmentData = new() { CurId = 9 };
    });

    [GalleryEntry("hint-enhance", Seconds = 1)]
    static async Task Enhance(GalleryStage stage)
    {
        await Open(Hints, login =>
        {
            login.SystemUnlockData.UnlockedSystems.Add((int)SystemUnLockType.EquipmentEnhance);
            login.AssignmentData = new() { CurId = 13 };
        });
        await UniWindowHelper.OpenWindowAsync(new UIEquipmentEnhance.Args(EquipmentType.Weapon, 2));
    }
}

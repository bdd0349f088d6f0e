namespace Halvost.UI;

/// <summary>Tasks in every state.</summary>
static class AssignmentsGallery
{
    /// <summary>One claimed, one for a video, the others done or on their way.</summary>
    static void Work(IReadOnlyList<IDayTask> tasks, MapField<int, int> progress, RepeatedField<int> claimed)
    {
        for (var i = 0; i < tasks.Count; i++) progress[tasks[i].Id] = i % 3 == 1 || tasks[i].ReceiveType == 1 ? tasks[i].NumRequire : tasks[i].NumRequire * (i % 4) / 5;
        claimed.Add(tasks[1].Id);
    }

    static async Task Home(bool hasCard)
    {
        await MainGallery.Open(login =>
        {
            login.AssignmentDailyData = new();
            Work(TableMgr.Tables.TbAssignmentDay.DataList, login.AssignmentDailyData.ProgressMap, login.AssignmentDailyData.ReceiveIds);
            if (hasCard) login.ShopData = new() { ShopTimes = { [DataMgr.WeekCardId] = int.MaxValue } };
        });
        GalleryPlayer.Answer<C2SReceiveAssignmentDaily>(request => new S2CReceiveAssignmentDaily
        {
            ReceiveIds = { DataMgr.Inst.Data.AssignmentDailyReceives, request.Id },
            DropDatas = { new DeltaProps { Id = TableMgr.Tables.TbAssignmentDay.Get(request.Id[0]).Reward.DropsId, Num = "40" } },
        });
        await UniWindowHelper.OpenWindowAsync<UIPictorialBookTab>();
        await GalleryPlayer.Sees<UITaskDay>(0.4);
    }

    [GalleryEntry("tasks-day", Seconds = 0.3)]
    static Task Day(GalleryStage stage) => Home(false);

    /// <summary>What is claimed already, and what only the owner of a card gets.</summary>
    [GalleryEntry("tasks-day-end", Seconds = 0.3)]
    static async Task DayEnd(GalleryStage stage)
    {
        await Home(true);
        UniWindowHelper.GetWindow<UITaskDay>()!.Comps.mLVSRectRows.VerticalPosition = 0;
    }

    [GalleryEntry("tasks-day-claimed", Seconds = 0.3)]
    static async Task Claimed(GalleryStage stage)
    {
        await Home(false);
        await GalleryFinger.Tap(UniWindowHelper.GetWindow<UITaskDay>()!.Comps.mLVSRectRows.CellAt<TaskCellComps>(0)!.mBtnClaim.Node);
    }

    [GalleryEntry("tasks-mine", Seconds = 0.7)]
    static async Task Mine(GalleryStage stage)
    {
        await MainGallery.Open(login =>
        {
            login.TileMapData = new();
            Work(TableMgr.Tables.TbAssignmentDayMine.DataList, login.TileMapData.DailyProgressMap, login.TileMapData.DailyReceiveIds);
        });
        await UniWindowHelper.OpenWindowAsync<UIMineGame>();
        await UniWindowHelper.OpenWindowAsync<UITaskDayMine>();
    }

    // ---- the bomb ----

    static async Task Bomb(int passed, params int[] taken)
    {
        await MainGallery.Open(login => login.StageData = new() { CurMainStageId = passed + 1, MaxPassedStageIds = { [(int)StageType.Main] = passed } });
        GalleryPlayer.Answer<C2SShopBuy>(request => new S2CShopBuy
        {
            ShopData = new(ShopService.Inst.Data) { Shops = { [request.Id] = 1 } },
            DropDatas = { TableMgr.Tables.TbShopItem.Get(request.Id).ShopItems.Select(item => new DeltaProps { Id = item.Id, Num = $"{item.Num}" }) },
        });
        DataMgr.Inst.StartAssignmentBoomTask(TimedTasks.Set!);
        foreach (var place in taken) DataMgr.Inst.AssignmentBoomReceive(place);
        AssignmentBoomTaskStartEvent.SendEventMessage();
    }

    /// <summary>Something ticks in the middle of the battle.</summary>
    [GalleryEntry("home-bomb", Seconds = 1)]
    static Task HomeBomb(GalleryStage stage) => Bomb(26);

    [GalleryEntry("bomb-found", Seconds = 0.8)]
    static async Task BombFound(GalleryStage stage)
    {
        await Bomb(26);
        await UniWindowHelper.OpenWindowAsync<UIAssignmentBoom>();
        foreach (var step in (int[])[11303, 11305]) GuideStepOverEvent.SendEventMessage(step);
        if (!GuideMgr.Exists) SingletonRegistry.Create<GuideMgr>();
        await UniWindowHelper.OpenWindowAsync(new UIGuide.Args(TableMgr.Tables.TbGuideStep.Get(11306)));
    }

    [GalleryEntry("bomb", Seconds = 1)]
    static async Task BombTasks(GalleryStage stage)
    {
        await Bomb(37, 0);
        await UniWindowHelper.OpenWindowAsync<UIAssignmentBoomDetail>();
    }

    /// <summary>A piece of the fuse is cut.</summary>
    [GalleryEntry("film-bomb", Seconds = 0.1)]
    static async Task FilmBomb(GalleryStage stage)
    {
        await BombTasks(stage);
        await Tasks.Delay(0.5);
        await GalleryFinger.Tap(UniWindowHelper.GetWindow<UIAssignmentBoomDetail>()!.Comps.mTaskCellCompsCellList[1].mBtnClaim.Node);
    }

    /// <summary>On the way to the stage that opens it.</summary>
    [GalleryEntry("home-bomb-way", Seconds = 1.2)]
    static async Task HomeBombWay(GalleryStage stage)
    {
        await MainGallery.Open(login =>
        {
            login.SystemUnlockData.UnlockedSystems.Remove((int)SystemUnLockType.CatBomb);
            login.StageData = new() { CurMainStageId = 16, MaxPassedStageIds = { [(int)StageType.Main] = 15 } };
        });
        await Tasks.Delay(0.5);
        await GalleryFinger.Tap(UniWindowHelper.GetWindow<UIMain>()!.Comps.mItemBoomHeadCompsBoomHead.mBtnCircle.Node);
    }
}

/*
 * Builds the home screen over a real battle and puts it into the states that the gallery shows.
 * Open does the common work: it enters a player with changed login data, creates the battle, opens
 * the windows and starts the main stage. An entry that needs another starting point passes a
 * change to Open, which is applied before anything is built from the data. An entry that shows a
 * moment awaits Open first and then sends the game's own events or sets the window's nodes.
 */
namespace Halvost.UI;

/// <summary>The whole home screen over a battle, in its states.</summary>
static class MainGallery
{
    /// <summary>With the board and the bars, as the game flow opens them.</summary>
    internal static async Task<BattleMgr> Open(Action<S2CServerLogin>? change = null)
    {
        GalleryPlayer.Enter(login =>
        {
            // The default task is set first and the entry's change runs after it, so an entry can
            // replace it: New, for one, ends with task 1 and no progress instead of task 20 with
            // 64.
            login.AssignmentData = new() { CurId = 20, Progress = 64 };
            change?.Invoke(login);
        });
        // The battle is created before the windows open, and the stage is entered only after the
        // last of them, so that they are already there when it begins.
        var battle = SingletonRegistry.Create<BattleMgr>(BattleScene.Create());
        foreach (var window in (Type[])[typeof(UIResBar), typeof(UIFloat), typeof(UIMain), typeof(UIMainCombine), typeof(UIMainTab)]) await UniWindowHelper.OpenWindowAsync(window);
        battle.EnterCurrentMainStage();
        return battle;
    }

    [GalleryEntry("home", Seconds = 4.6)]
    static Task Home(GalleryStage stage) => Open();

    /// <summary>Nothing is open yet.</summary>
    [GalleryEntry("home-new", Seconds = 3)]
    static Task New(GalleryStage stage) => Open(login =>
    {
        login.SystemUnlockData.UnlockedSystems.Clear();
        // The first main stage with 0 as the highest one passed, so nothing counts as won.
        login.StageData = new() { CurMainStageId = 1, MaxPassedStageIds = { [(int)StageType.Main] = 0 } };
        login.AssignmentData = new() { CurId = 1 };
    });

    /// <summary>Somebody who does not know what to do with two equal pieces.</summary>
    [GalleryEntry("home-hint", Seconds = 0.7)]
    static async Task Hint(GalleryStage stage)
    {
        await Open(login =>
        {
            login.StageData = new() { CurMainStageId = 1, MaxPassedStageIds = { [(int)StageType.Main] = 0 } };
            login.AssignmentData = new() { CurId = 2 };
        });
        // The half second gives the screen time to settle before the click. The click calls the
        // button's own handler, so it takes the same path as a player's; UIMain must be open and
        // its handler set by then.
        await Tasks.Delay(0.5);
        UniWindowHelper.GetWindow<UIMain>()!.Comps.mBtnAssignment.onClick!();
    }

    [GalleryEntry("home-boss", Seconds = 2)]
    static Task Boss(GalleryStage stage) => Open(login =>
    {
        // Read from the table row of the stage that the login data already names, so the entry
        // keeps to the table when the number of waves changes.
        login.StageData.CurMainStageWaveIndex = TableMgr.Tables.TbMainStage.Get(login.StageData.CurMainStageId).WaveCount;
        login.AssignmentData = new() { CurId = 5, Progress = 20 };
    });

    /// <summary>The boss has won; he waits for another try.</summary>
    [GalleryEntry("home-loop", Seconds = 3)]
    static async Task Loop(GalleryStage stage)
    {
        await Open(login =>
        {
            // Set in the login data, so it already holds when Open enters the main stage.
            login.StageData.CurMainInLoop = true;
            login.AssignmentData = new() { CurId = 4 };
        });
        LocalDataMgr.Inst.SetInt(Constants.ShowingBtnBossTips, 1, isGlobal: false);
    }

    [GalleryEntry("home-challenge", Seconds = 0.9)]
    static async Task Challenge(GalleryStage stage)
    {
        await Open();
        var tables = TableMgr.Tables;
        // Both sides come from the tables: the first leader row, and the boss model of main stage
        // 34. Those rows must exist, or the entry has nothing to show.
        UIMainCutAnimEvent.SendEventMessage(CutAnimType.ChallengeBoss, true, null, tables.TbLeader.DataList[0].UnitStyleId, 0,
            tables.TbEnemyModel.Get(tables.TbMainStage.Get(34).BossModel).UnitStyle);
    }

    [GalleryEntry("home-victory", Seconds = 0.5)]
    static async Task Victory(GalleryStage stage)
    {
        await Open();
        // The battle runs for two seconds first, so there is a fight behind the result. The event
        // is then sent by hand, and the picture does not depend on how the fight goes.
        await Tasks.Delay(2);
        StagePassedEvent.SendEventMessage(StageType.Main, 34, 35);
    }

    [GalleryEntry("home-defeat", Seconds = 0.5)]
    static async Task Defeat(GalleryStage stage)
    {
        await Open();
        await Tasks.Delay(2);
        StageFailedEvent.SendEventMessage(StageType.Main, 34, true, 402003);
    }

    [GalleryEntry("home-dungeon", Seconds = 0.4)]
    static async Task Dungeon(GalleryStage stage)
    {
        await Open();
        // The order matters: the second event follows with 46 after 47 and 0.6 after -2, so its
        // values are the last ones the screen gets.
        UpdateStageInfoEvent.SendEventMessage(StageType.Gem, 4, 0, 47, -2);
        UpdateStageInfoEvent.SendEventMessage(StageType.Gem, 4, 0, 46, 0.6f);
    }

    [GalleryEntry("home-dream", Seconds = 0.2)]
    static async Task Dream(GalleryStage stage)
    {
        // The effects go into the login data, so they are there before the windows open; the two
        // events then follow in the same order as for the dungeon.
        await Open(login => login.StageData.TraitEffects.Add([1, 2]));
        UpdateStageInfoEvent.SendEventMessage(StageType.Trait, 1, 0, 47, -2);
        UpdateStageInfoEvent.SendEventMessage(StageType.Trait, 1, 1, 46, 0.4f);
    }

    [GalleryEntry("home-opened", Seconds = 1)]
    static async Task Opened(GalleryStage stage)
    {
        await Open();
        SystemUnLockChange.SendEventMessage(SystemUnLockType.BattleBlessings);
    }

    /// <summary>Every entry at once, as late in the game.</summary>
    [GalleryEntry("home-late", Seconds = 1)]
    static async Task Late(GalleryStage stage)
    {
        // Each entry's key repeats its Type, and the two have to agree. One rank has a score and
        // the other has "0", so both cases are in the data.
        await Open(login => login.RankingData = new()
        {
            Infos =
            {
                [(int)RankActivity.SkillScoreRank] = new() { Type = (int)RankActivity.SkillScoreRank, RankNum = 41, RankScore = "410" },
                [(int)RankActivity.MagicGearScoreRank] = new() { Type = (int)RankActivity.MagicGearScoreRank, RankNum = 128, RankScore = "0" },
            },
        });
        // From here on the nodes are set directly, past the rules that normally show or hide them.
        // That has to come after Open, as a refresh of the window may set them again.
        var comps = UniWindowHelper.GetWindow<UIMain>()!.Comps;
        foreach (var column in comps.mTransEnters)
            foreach (var entry in column) entry.SetActive(true);
        foreach (var button in (UIButtonSuper[])[comps.mBtnAssignmentBoom, comps.mBtnAdBuffer, comps.mBtnOffline, comps.mBtnChat]) button.Node.SetActive(true);
        comps.mTmpchat.Value = "<color=green>【World】</color>Captain Oak: Stuck in 2-2? Try other skills. I'm through!";
        foreach (var icon in comps.mImgBufferIcons) icon.Node.SetActive(true);
        comps.mTmpAssignmentBoomTime.Value = "12:34";
        foreach (var badge in (RedPointComps[])[comps.mRedPointCompsIconActivityRedPoint, comps.mRedPointCompsOfflineRedPoint, comps.mRedPointCompsBlackShop, comps.mRedPointCompsMenuRed]) badge.Show(RedDotType.RedDot);
    }
}

namespace Halvost.Game;

/// <summary>Builds the main page and starts what happens on it. The game stays here until it ends.</summary>
public sealed class FsmMainPage : IStateNode
{
    bool isOpenShow, isPrepared, isStarted;

    public void OnCreate(StateMachine machine) { }
    public void OnUpdate() { }
    public void OnExit() { }

    public void OnEnter()
    {
        GuideMgr.Inst.Init();
        var mayShow = WindowPopupMgr.Inst.MayShow;
        WindowPopupMgr.Inst.MayShow = () => isStarted && mayShow();
        Prepare().Forget();
    }

    async Task Prepare()
    {
        await TryOpenShow();
        SingletonRegistry.Create<BattleMgr>(BattleScene.Create());
        await UniWindowHelper.OpenWindowAsync<UIMain>();
        await UniWindowHelper.OpenWindowAsync<UIMainCombine>();
        await UniWindowHelper.OpenWindowAsync<UIMainTab>();
        await UniWindowHelper.OpenWindowAsync<UIFloat>();
        await UniWindowHelper.OpenWindowAsync<UIResBar>();
        // Until here it hides how the page is put together.
        UniWindowHelper.CloseWindow<UILogin>();
        isPrepared = true;
        StartTimes.Mark("main page prepared");
        TryMainStart();
    }

    /// <summary>A new player is shown how it all began, once, while the rest is made ready.</summary>
    async Task TryOpenShow()
    {
        if (!TableMgr.Tables.TbCommon.Data.OpenShowEnable || !UserService.Inst.PlayerData.ServerData.IsNew
            || LocalDataMgr.Inst.GetInt(Constants.OpenShowed, 0, false) == 1) return;
        isOpenShow = true;
        GameEventId.Track(GameEventId.StartOpenShow);
        try
        {
            if (await UniWindowHelper.OpenWindowAsync(new UIOpenShow.Args(OnOpenShowOver)) is not null) return;
        }
        // The window manager has logged why. Nobody must miss the game for want of its prelude.
        catch (Exception) { }
        isOpenShow = false;
    }

    void OnOpenShowOver()
    {
        GameEventId.Track(GameEventId.EndOpenShow);
        LocalDataMgr.Inst.SetInt(Constants.OpenShowed, 1, false);
        isOpenShow = false;
        TryMainStart();
    }

    /// <summary>Both the page and the player must be ready, in whatever order.</summary>
    void TryMainStart()
    {
        if (!isPrepared || isOpenShow || isStarted) return;
        isStarted = true;
        MainStart();
    }

    static void MainStart()
    {
        BattleMgr.Inst.EnterCurrentMainStage();
        UIMainCutAnimEvent.SendEventMessage(CutAnimType.FadeShow, true, null);
        SounndPlayEvent.SendEventMessage(SoundType.BGMMain, 256, true);
        GuideMgr.Inst.SwitchRunning(true);
        WindowPopupMgr.Inst.TryPushPopupWindows();
        GameEventId.Track(GameEventId.MainPage);
        StartTimes.Mark("main page");
    }
}

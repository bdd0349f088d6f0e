namespace Halvost.Battle;

/// <summary>A battle that has the screen for a while.</summary>
public interface IDuel : IBattleDataHelper
{
    void ExitBattle();
}

/// <summary>
/// A battle of its own on a place of its own, for which the home screen's battle stands still. A kind of duel is a class,
/// made when it is first needed and kept; it says who fights where and what the result means.
/// </summary>
public abstract class DuelMgr<T> : Singleton<T>, IDuel where T : DuelMgr<T>, new()
{
    /// <summary>Made when the first duel of its kind begins.</summary>
    public static T Made => Exists ? Inst : SingletonRegistry.Create<T>();

    /// <summary>Seconds in which both sides are seen before the first blow.</summary>
    const double firstMoment = 0.55;

    /// <summary>Seconds in which the last blow is seen, and how fast time goes meanwhile.</summary>
    const double lastMoment = 0.7, slowness = 0.25;

    /// <summary>Seconds to wait for pictures and sounds.</summary>
    const float patience = 30;

    const int loadingFailedText = 5024010;

    readonly EventGroup eventGroup = new();
    readonly BattlePvpSceneHelper scene;
    RepeatTimer? fightTimer;
    List<string> heldAssets = [];

    public BattleServiceMgr ServiceMgr { get; } = new();
    public BattleUpdater Updater { get; } = new();
    public double TimeScale => Updater.LogicTimeScale;

    /// <summary>Number of the duel. What was begun in an earlier one has nothing to say in this one.</summary>
    protected int Run { get; private set; }

    /// <summary>Taken once; null until then.</summary>
    public bool? FightResult { get; private set; }

    /// <summary>Somebody has fallen, and is still seen to: nothing can change this result any more.</summary>
    bool? certain;

    /// <summary>Seconds left; 0 outside a duel.</summary>
    public int Remaining => fightTimer?.Remaining ?? 0;

    // ---- what the kind says ----

    public abstract BattleType BattleType { get; }
    public abstract object GetBattleData();
    public abstract int GetLeaderEquipmentLevel(BattleCamp camp, EquipmentType type);

    /// <summary>Of the battle's own time; below 1 for none.</summary>
    protected abstract int LimitTime { get; }

    /// <summary>A row of the scenes, of which only the middle is seen.</summary>
    protected abstract int SceneId { get; }

    /// <summary>All that must be there before the first blow.</summary>
    protected abstract IEnumerable<string> Assets { get; }

    protected abstract IBattleUnitHelper CreateUnitHelper();

    /// <summary>Opens the kind's window, which covers the others and leaves the battle to be seen.</summary>
    protected virtual Task OpenWindow() => Task.CompletedTask;
    protected virtual void CloseWindow() { }

    /// <summary>Puts both sides on the field, at second 0.</summary>
    protected abstract void CreateUnits();

    protected virtual void OnSecond(int remaining) { }

    /// <summary>Whether the player has won when the time is up.</summary>
    protected abstract bool IsAhead { get; }

    /// <summary>The picture stands still until somebody calls <see cref="ExitBattle"/>.</summary>
    protected abstract void OnSettled(bool isWin);

    /// <summary>Battle speed by the number of its button.</summary>
    protected virtual double SpeedOf(int speedUpNum) => speedUpNum == 2 ? TableMgr.Tables.TbCommon.Data.SpeedUpRatio2 : 1;

    /// <summary>The button's number with which it begins: that of the home screen's battle.</summary>
    protected virtual int FirstSpeed => BattleMgr.Inst.TimeScale > 1 ? 2 : 1;

    /// <summary>The number last chosen.</summary>
    public int SpeedUpNum { get; private set; } = 1;

    void SetSpeed(int speedUpNum) => Updater.LogicTimeScale = SpeedOf(SpeedUpNum = speedUpNum);

    // ---- its course ----

    protected DuelMgr() => scene = new(this);

    public override void OnCreate(object? arg)
    {
        ServiceMgr.RegisterService<IBattleDataHelper>(this);
        ServiceMgr.RegisterService<IBattleSceneHelper>(scene);
        ServiceMgr.RegisterService(CreateUnitHelper());
        ServiceMgr.RegisterService<IBattleBulletHelper>(new BattleBulletHelper(ServiceMgr));
        ServiceMgr.RegisterService<IBattleEffectHelper>(new BattleEffectHelper(ServiceMgr));
        ServiceMgr.RegisterService<IBattleSkillHelper>(new BattleSkillMgr(ServiceMgr, BattleCamp.Player, BattleCamp.Enemy));
        // A quarrel at the farm is settled without them.
        if (BattleType != BattleType.FarmPvp) ServiceMgr.RegisterService<IBattleRelicHelper>(new BattleRelicMgr(ServiceMgr, BattleCamp.Player, BattleCamp.Enemy));
        eventGroup.AddListener<BattleRunSwitchEvent>(e =>
        {
            if (e.BattleType.HasFlag(BattleType)) Updater.BattleRunning = e.Running && IsShown;
        });
        eventGroup.AddListener<BattleSpeedChangeEvent>(e =>
        {
            if (!IsShown) return;
            SetSpeed(e.SpeedUpNum);
            BattleSpeedChangeOverEvent.SendEventMessage();
        });
    }

    /// <summary>It has the screen.</summary>
    public bool IsShown => BattleMgr.Exists && BattleMgr.Inst.Duel == this;

    /// <summary>Loads behind the waiting mask, while the home screen's battle goes on, and begins. False when it has not come to that; then all is as before.</summary>
    protected async Task<bool> Enter()
    {
        if (IsShown) ExitBattle();
        var run = ++Run;
        FightResult = certain = null;
        List<string> assets = [.. Assets.Distinct()];
        var mask = UIWaitingSwitchEvent.Open(3, patience);
        var loading = AssetMgr.Inst.PreCacheAsset(assets);
        var isLoaded = await Tasks.Any(Wait(loading), Tasks.DelayUnscaled(patience).AsTask()) == 0;
        UIWaitingSwitchEvent.Close(mask);
        if (run != Run || !isLoaded)
        {
            AssetMgr.Inst.ReleaseAssets(assets);
            if (run == Run) ShowCommonTipsEvent.SendEventMessage(loadingFailedText);
            return false;
        }
        heldAssets = assets;
        BattleMgr.Inst.Duel = this;
        BattleCameraSwitchEvent.SendEventMessage(false);
        BattleRunSwitchEvent.SendEventMessage(BattleType.MainLine, false);
        if (BattleMgr.Inst.BattleGo is not null) scene.Show();
        await OpenWindow();
        if (run != Run) return false;
        Begin();
        return true;

        static async Task Wait(AssetLoading loading) => await loading;
    }

    void Begin()
    {
        ServiceMgr.Clear();
        BattleRecordMgr.Inst.ClearRecords(BattleRecordMgr.TypeOf(BattleType));
        scene.Init(SceneId);
        fightTimer = LimitTime >= 1 ? new(0, 1, maxCount: LimitTime) : null;
        Updater.Init(SystemsUpdate);
        SetSpeed(FirstSpeed);
        CreateUnits();
        // The player's own side asks before it casts, unless he has left that to it.
        SkillAutoSwitchEvent.SendEventMessage(BattleType, BattleCamp.Enemy, true);
        StageStartEvent.SendEventMessage(BattleType, StageType.Main, 1);
        if (scene.UnitRoot is { } units) ShowFirstMoment(units).Forget();
    }

    async Task ShowFirstMoment(Node units)
    {
        var run = Run;
        Updater.LogicUpdating = false;
        foreach (var unit in units) unit.Get<UnitView>()?.Appear();
        await Tasks.DelayUnscaled(firstMoment);
        if (run == Run && certain is null && FightResult is null) Updater.LogicUpdating = true;
    }

    public override void OnUpdate()
    {
        if (!IsShown) return;
        Updater.Update(Time.UnscaledDeltaTime);
        scene.Adapt();
    }

    protected virtual void SystemsUpdate(double deltaTime)
    {
        ServiceMgr.Update(deltaTime);
        CheckBattleResult(deltaTime);
        ServiceMgr.UpdateView(deltaTime);
    }

    void CheckBattleResult(double deltaTime)
    {
        if (fightTimer is not { } timer || !Updater.LogicUpdating) return;
        if (timer.Update(deltaTime)) OnSecond(timer.Remaining);
        if (timer.IsOver) SettleResult(IsAhead);
    }

    /// <summary>Whether his side has lost when he falls.</summary>
    protected virtual bool IsDecisive(Unit unit) => unit is Leader;

    protected virtual void HandleDeath(Unit unit)
    {
        if (IsDecisive(unit) && certain is null && FightResult is null) ShowLastMoment(unit).Forget();
    }

    /// <summary>The rules stand still; what is seen goes on slowly, and nearer to him who falls.</summary>
    async Task ShowLastMoment(Unit fallen)
    {
        var run = Run;
        certain = fallen.Camp == BattleCamp.Enemy;
        SounndPlayEvent.SendEventMessage(SoundType.CharacterDeath);
        Updater.LogicUpdating = false;
        if (scene.UnitRoot is not null) Time.Scale = slowness;
        scene.Approach(fallen.Pos, lastMoment);
        ServiceMgr.GetService<IBattleBulletHelper>().Fade(lastMoment / 2);
        // He himself falls in time.
        fallen.View?.Node.SetAsLastSibling();
        (fallen.View as UnitView)?.Fall(null, 0.6 / slowness);
        await Tasks.DelayUnscaled(lastMoment);
        if (run != Run || FightResult is not null) return;
        ServiceMgr.GetService<IBattleEffectHelper>().CreateEffect(EffectPaths.LeaderDeath, new BattlePoint(fallen.PosX, fallen.PosY + fallen.CfgUnitStyle.Height));
        fallen.SwitchPause(true, true);
        SettleResult(certain.Value);
    }

    /// <summary>The first result stands. Who gives up has lost, unless he has won already.</summary>
    public void SettleResult(bool isWin)
    {
        if (FightResult is not null || !IsShown) return;
        Time.Scale = 1;
        FightResult = certain ?? isWin;
        Updater.LogicUpdating = false;
        OnSettled(FightResult.Value);
    }

    /// <summary>A result that is certain comes at once. False without one.</summary>
    public bool Hurry()
    {
        if (certain is not { } isWin || FightResult is not null) return false;
        SettleResult(isWin);
        return true;
    }

    /// <summary>The player's way out.</summary>
    public void Leave()
    {
        if (!Hurry()) ExitBattle();
    }

    /// <summary>Back to the home screen's battle, where it stood. Also calls off a duel that is still loading.</summary>
    public void ExitBattle()
    {
        Run++;
        if (!IsShown) return;
        Time.Scale = 1;
        fightTimer = null;
        Updater.BattleRunning = false;
        ServiceMgr.Clear();
        scene.Hide();
        AssetMgr.Inst.ReleaseAssets(heldAssets);
        heldAssets = [];
        CloseWindow();
        BattleMgr.Inst.Duel = null;
        BattleCameraSwitchEvent.SendEventMessage(true);
        BattleRunSwitchEvent.SendEventMessage(BattleType.MainLine, true);
    }

    public override void OnDestroy()
    {
        Run++;
        Time.Scale = 1;
        eventGroup.Clear();
        Dispose();
    }

    public void Update(double deltaTime) { }
    public void UpdateView(double deltaTime) { }
    public void Clear() { }
    public void Dispose() => ServiceMgr.Dispose();
}

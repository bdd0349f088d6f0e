namespace Halvost.Battle;

/// <summary>
/// What a battle of the main runner is about: where, against whom and how long it is fought, and what follows when a wave
/// has fallen or all is lost. An object lives as long as its battle.
/// </summary>
public abstract partial class BattleStage
{
    const int timeUpText = 402003, fallenText = 402004;

    // The main window tells when its curtain has closed. Without one, or when another curtain came between, nobody does.
    const double longestCut = 4;

    /// <summary>The class of each kind. Tests put their own beside the game's.</summary>
    public static Dictionary<StageType, Type> Kinds { get; } = StageAttribute.Find(typeof(BattleStage));

    RepeatTimer? stageTimer;

    internal static BattleStage Create(StageType type) => (BattleStage)Activator.CreateInstance(Kinds[type])!;

    protected BattleMgr Battle { get; private set; } = null!;
    protected BattleData Data => Battle.Data;
    protected BattleUnitMgr Units => Battle.Units;

    /// <summary>What it hears until its end.</summary>
    protected EventGroup Listeners { get; } = new();

    /// <summary>Done when another battle takes its place, however it comes to that.</summary>
    protected Action? AtEnd { get; set; }

    /// <summary>Another battle has begun: what comes late has nothing more to say.</summary>
    protected bool IsGone => Battle.Stage != this;

    /// <summary>The battle has come to its end; what else happens in it no longer counts.</summary>
    public bool IsDecided { get; set; }

    /// <summary>Whoever leaves now would miss his result, which comes by itself.</summary>
    public bool IsOver => IsDecided || Units.Leader is { IsDead: true } || IsLastFight && Units.CurEnemies.Count == 0;

    /// <summary>The server has been asked what the visit brings. Its answer ends it, also after a lost connection.</summary>
    public bool IsSettling { get; protected set; }

    // ---- what it is ----

    /// <summary>A visit that ends with a return to the main line.</summary>
    public virtual bool IsDungeon => true;

    public abstract int SceneId { get; }

    /// <summary>Seconds; below 1 for no limit.</summary>
    public abstract int LimitTime { get; }

    /// <summary>Whether the leader runs when nobody is near.</summary>
    public virtual bool NeedCutScene => true;

    /// <summary>Puts the wave that is fought, and the one behind it, on the road.</summary>
    public abstract void CreateStageEnemies();

    // ---- its moments ----

    /// <summary>Nobody is there yet, and the clock is at 0.</summary>
    protected virtual void OnInit() { }

    /// <summary>Everybody is there: the windows want to know.</summary>
    protected abstract void OnStart();

    /// <summary>First of all in every tick.</summary>
    public virtual void OnUpdate(double deltaTime) { }

    /// <param name="remaining">Seconds until the time is up.</param>
    protected abstract void OnSecond(int remaining);

    public virtual void OnUnitDeltaHp(Unit attacker, Unit sufferer, BigInteger deltaHp) { }

    /// <summary>False when he has risen again and stays.</summary>
    public virtual bool OnEnemyDead(Enemy enemy)
    {
        StageEnemyDead.SendEventMessage(Data.CurStageType);
        return true;
    }

    /// <summary>Heard outside the tick, and only while nothing is decided.</summary>
    /// <param name="jumpWaveIndex">What <see cref="BattleWaveClear"/> says.</param>
    public abstract Task OnStageWaveClear(int jumpWaveIndex);

    /// <summary>The leader has fallen or the time is up; the rules stand still.</summary>
    protected abstract Task OnStageFailed();

    // ---- for the runner ----

    internal void Init(BattleMgr battle)
    {
        Battle = battle;
        Listeners.AddListener<BattleContinueBoss>(OnSelectContinueBoss);
        OnInit();
    }

    internal void Start()
    {
        StartTimer(Data.CountDownTime);
        CreateStageEnemies();
        OnStart();
    }

    internal void End()
    {
        Listeners.Clear();
        AtEnd?.Invoke();
    }

    internal void CheckBattleResult(double deltaTime)
    {
        if (stageTimer is not { } timer) return;
        if (timer.Update(deltaTime)) OnSecond(Remaining ?? 0);
        if (!timer.IsOver) return;
        Battle.Updater.LogicUpdating = false;
        TimeOut();
    }

    /// <summary>Why it is lost: a text.</summary>
    protected int Defeat => Units.Leader is { IsDead: false } ? timeUpText : fallenText;

    /// <summary>Nothing in front of another window: whoever is busy there would take it for an answer.</summary>
    protected virtual void TellDefeat(int text)
    {
        if (UniWindowHelper.GetWindow<UIMain>() is not { IsVisible: false }) ShowCommonTipsEvent.SendEventMessage(text);
    }

    internal void Fail()
    {
        if (IsDecided) return;
        IsDecided = true;
        Battle.Updater.LogicUpdating = false;
        TellDefeat(Defeat);
        OnStageFailed().Forget();
    }

    /// <summary>Has the server count what was done since the last report. In a dungeon that is what was done on the merge board.</summary>
    public virtual Task<(ErrorCode Error, StageData StageData, IReadOnlyList<DeltaProps> BossDrops)> Report(StageVerifyType type) => ReportBoard(type);

    internal static Task<(ErrorCode Error, StageData StageData, IReadOnlyList<DeltaProps> BossDrops)> ReportBoard(StageVerifyType type)
    {
        var at = StageService.Inst.StageData;
        return StageService.Inst.RequestMainStageUpdate(type, at.CurMainStageId, at.CurMainStageWaveIndex, at.CurMainInLoop, isBoardOnly: true);
    }

    // ---- for the kinds ----

    /// <summary>Seconds until the time is up; null without a limit.</summary>
    protected int? Remaining => stageTimer is { } timer ? (int)Math.Round(Data.CountDownTime - timer.Elapsed) : null;

    protected void StartTimer(int seconds) => stageTimer = seconds >= 1 ? new(0, 1, seconds) : null;

    protected void StopTimer() => stageTimer = null;

    /// <summary>Goes on when the main window's animation is over, unless another battle has begun by then.</summary>
    protected void Cut(CutAnimType type, Action then, params object[] parms)
    {
        var isOver = false;
        void Over()
        {
            if (isOver) return;
            isOver = true;
            if (!IsGone) then();
        }
        async Task Wait()
        {
            await Tasks.DelayUnscaled(longestCut);
            Over();
        }
        UIMainCutAnimEvent.SendEventMessage(type, true, Over, parms);
        if (!isOver) Wait().Forget();
    }
}

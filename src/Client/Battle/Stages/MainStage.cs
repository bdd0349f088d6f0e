namespace Halvost.Battle;

/// <summary>The main line: waves, a boss, the next stage. The server decides where it goes on: each answer to a report says so.</summary>
[Stage(StageType.Main)]
public sealed partial class MainStage : BattleStage
{
    // The first enemy of a wave bears 2 in the log.
    const int firstIndex = 2;

    int wavePosIndex;
    long enemyExtraOffset;

    CfgMainStage Cfg => TableMgr.Tables.TbMainStage.Get(Data.CurStageId);
    bool IsBossWave => !Data.InLoop && Data.CurStageWaveIndex == Cfg.WaveCount;

    public override bool IsDungeon => false;
    public override int SceneId => Cfg.SceneId;

    public override int LimitTime => IsBossWave ? TableMgr.Tables.TbCommon.Data.BossLimitTime + BattleHelper.ToInt(DataMgr.Inst.GetFinalStatsValue(StatsType.BattleTimeLimit)) / BattleHelper.One : -1;

    /// <summary>While a whole wave or a boss stands ahead the leader runs.</summary>
    public override bool NeedCutScene => Units.CurEnemies.Count == Cfg.WaveNum || IsBossWave;

    protected override void OnInit() => Listeners.AddListener<ChallengeBossEvent>(_ => ReChallengeBoss().Forget());

    protected override void OnStart()
    {
        ShowInfo(Data.CurStageWaveIndex, Data.CountDownTime);
        Battle.HoldNeighbours(Data.CurStageId);
    }

    protected override void OnSecond(int remaining) => ShowInfo(Data.CurStageWaveIndex, remaining);

    void ShowInfo(int wave, int remaining) => UpdateStageInfoEvent.SendEventMessage(StageType.Main, Data.CurStageId, wave, Data.InLoop, remaining);

    public override Task<(ErrorCode Error, StageData StageData, IReadOnlyList<DeltaProps> BossDrops)> Report(StageVerifyType type) =>
        StageService.Inst.RequestMainStageUpdate(type, Data.CurStageId, Data.CurStageWaveIndex, Data.InLoop);

    // ---- who comes ----

    public override void CreateStageEnemies()
    {
        if (IsBossWave)
        {
            CreateMainStageBoss();
            return;
        }
        // The next wave stands on the road before this one is beaten.
        if (!Units.StepForward()) CreateMainStageWaveEnemies(false, wavePosIndex);
        CreateMainStageWaveEnemies(true, wavePosIndex + 1);
        wavePosIndex++;
    }

    /// <param name="isPre">The wave that waits.</param>
    void CreateMainStageWaveEnemies(bool isPre, int posIndex)
    {
        var (cfg, common, wave) = (Cfg, TableMgr.Tables.TbCommon.Data, Units.NewWave(isPre));
        var half = common.RoadLimitHeight / 2;
        var x = enemyExtraOffset + cfg.WaveStart + (long)posIndex * cfg.WaveGap;
        for (var layer = 0; layer < cfg.Nnumbers.Count; layer++)
        {
            for (var k = 0; k < cfg.Nnumbers[layer]; k++)
            {
                var y = 1;
                if (wave.Count > 0)
                {
                    x += common.StageEnemyGapX.ValueBy(BattleHelper.Random);
                    y = BattleHelper.Random.Next(-half, Math.Max(half, 1 - half));
                }
                var models = cfg.Enemies[layer].List;
                var enemy = Units.CreateModelEnemy<Enemy>(cfg.EnemyBaseStats, models[BattleHelper.Random.Next(models.Count)], x, y);
                enemy.Index = wave.Count + firstIndex;
                wave.Add(enemy);
            }
            x += common.StageEnemyWaveGapX.ValueBy(BattleHelper.Random);
        }
    }

    void CreateMainStageBoss()
    {
        var (cfg, wave) = (Cfg, Units.NewWave(isPre: false));
        var boss = Units.CreateModelEnemy<Enemy>(cfg.BossStats, cfg.BossModel, cfg.WaveStart, 1);
        if (Data.BossHp.Sign > 0) Units.DoUnitDeltaHp(boss, boss, new(Data.BossHp - boss.CurHp));
        wave.Add(boss);
    }

    /// <summary>Shows the gold of a kill at once; the server's own count takes its place with the next report.</summary>
    public override bool OnEnemyDead(Enemy enemy)
    {
        // Time does not run out any more for who has won.
        if (IsBossWave) StopTimer();
        base.OnEnemyDead(enemy);
        var gold = Cfg.CoinDrop * (BattleHelper.One + DataMgr.Inst.GetFinalStatsValue(StatsType.CG)) / BattleHelper.One;
        DataMgr.Inst.HandlePrePropsNum(PrePropsDeltaType.MainLine, PropsType.Gold, 0, gold);
        FloatItemEvent.SendEventMessage(PropsType.Gold, 0, Units.ScreenPosOf(enemy), BattleHelper.Random.Next(2, 4), gold);
        return true;
    }

    // ---- how it goes on ----

    public override async Task OnStageWaveClear(int jumpWaveIndex)
    {
        var (isBoss, stageId, wave, cfg) = (IsBossWave, Data.CurStageId, Data.CurStageWaveIndex, Cfg);
        Data.BossHp = 0;
        IsDecided = isBoss;
        var from = Units.Leader?.PosX ?? 0;
        // The battle runs on meanwhile: the leader walks towards the wave that waits.
        var (error, at, drops) = await Report(StageVerifyType.StageVerifyPass);
        if (IsGone) return;
        enemyExtraOffset += (Units.Leader?.PosX ?? 0) - from;
        if (error == ErrorCode.None && !isBoss)
        {
            var next = at.CurMainStageWaveIndex;
            StageWaveClearEvent.SendEventMessage(StageType.Main, stageId, wave);
            if (!(Data.InLoop && at.CurMainInLoop)) ShowInfo(next, -1);
            if (at.CurMainInLoop || next != cfg.WaveCount)
            {
                Data.CurStageWaveIndex = next;
                CreateStageEnemies();
            }
            else Challenge(at);
            return;
        }
        if (error == ErrorCode.None)
        {
            StagePassedEvent.SendEventMessage(StageType.Main, stageId, at.CurMainStageId);
            foreach (var drop in drops)
                if (TableMgr.Tables.TbProps.GetOrDefault(drop.Id) is { } item && ExternalTypeUtil.TryParse(drop.Num, out var amount))
                    FloatItemEvent.SendEventMessage(item.Type, item.Index, Units.ScreenPosOf(Units.Leader), 5, amount);
        }
        StopTimer();
        BattleCameraMgr.Inst.SetSpeed(0.5f);
        Restart(at);
    }

    protected override async Task OnStageFailed()
    {
        var (stageId, isBoss, why) = (Data.CurStageId, IsBossWave, Defeat);
        var (error, at, _) = await Report(StageVerifyType.StageVerifyFail);
        if (IsGone) return;
        if (error == ErrorCode.None) StageFailedEvent.SendEventMessage(StageType.Main, stageId, isBoss, why);
        if (isBoss) TriggerShowFailedTips();
        Restart(at);
    }

    /// <summary>Of a boss fight the ribbon tells it.</summary>
    protected override void TellDefeat(int text)
    {
        if (!IsBossWave) base.TellDefeat(text);
    }

    /// <summary>Closes the curtain and begins again where the server says.</summary>
    void Restart(StageData at)
    {
        Cut(CutAnimType.FadeHide, () =>
        {
            Battle.Init(Data.MoveTo(at));
            UIMainCutAnimEvent.SendEventMessage(CutAnimType.FadeShow, true, null);
        });
    }

    /// <summary>Announces the boss, then lets him in.</summary>
    void Challenge(StageData at) => Announce(at.CurMainStageId, () => Battle.Init(Data.MoveTo(at)));

    void Announce(int stageId, Action then)
    {
        var tables = TableMgr.Tables;
        Cut(CutAnimType.ChallengeBoss, then,
            tables.TbLeader.GetOrDefault(Data.UsingLeaderId)?.UnitStyleId ?? 0, Data.UsingLeaderSkinId, tables.TbEnemyModel.Get(tables.TbMainStage.Get(stageId).BossModel).UnitStyle);
    }

    async Task ReChallengeBoss()
    {
        // One that is being fought is there already.
        if (IsDecided || IsBossWave) return;
        IsDecided = true;
        Battle.Updater.LogicUpdating = false;
        var (_, at, _) = await Report(StageVerifyType.StageVerifyRechallenge);
        if (!IsGone) Challenge(at);
    }

    protected override bool IsLastFight => IsBossWave;

    protected override void GoOn(BigInteger bossHp)
    {
        IsDecided = true;
        Data.BossHp = bossHp;
        Announce(Data.CurStageId, () => Battle.Init(Data));
    }
}

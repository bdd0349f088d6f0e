namespace Halvost.Battle;

/// <summary>One guard behind the other.</summary>
[Stage(StageType.Gem)]
public sealed class GemStage : DungeonStage
{
    CfgGemStage Cfg => TableMgr.Tables.TbGemStage.Get(Data.CurStageId);

    protected override void CreateWave(List<Enemy> wave, int posIndex) => wave.Add(Units.CreateEnemy<Enemy>(
        Cfg.EnemyStats[posIndex], Cfg.EnemyStyles[posIndex % Cfg.EnemyStyles.Count], Cfg.WaveStart + (long)posIndex * Cfg.WaveGap, 1));
}

/// <summary>A boss who sits on the gold.</summary>
[Stage(StageType.Coin)]
public sealed class CoinStage : DungeonStage
{
    CfgGoldStage Cfg => TableMgr.Tables.TbGoldStage.Get(Data.CurStageId);

    protected override void CreateWave(List<Enemy> wave, int posIndex) => wave.Add(Units.CreateEnemy<Enemy>(Cfg.BossStats, Cfg.BossStyle, Cfg.WaveStart, 0));
}

/// <summary>Groups of guards, each around a building that has to fall too.</summary>
[Stage(StageType.Relic)]
public sealed class RelicStage : DungeonStage
{
    static CfgRelicStage Cfg => TableMgr.Tables.TbRelicStage.Data;

    public override int LimitTime => Cfg.LimitTime + ExtraTime;

    protected override void CreateWave(List<Enemy> wave, int posIndex)
    {
        var (common, half) = (TableMgr.Tables.TbCommon.Data, TableMgr.Tables.TbCommon.Data.RoadLimitHeight / 2);
        var (stats, x) = (Data.CurStageId + Cfg.StartStatsId - 1, Cfg.WaveStart + (long)posIndex * Cfg.WaveGap);
        wave.Add(Units.CreateModelEnemy<Enemy>(stats, Cfg.BuildingModels[Data.CurStageId % Cfg.BuildingModels.Count], x, 1));
        for (var i = 0; i < Cfg.EnemyCount; i++, x += common.StageEnemyGapX.ValueBy(BattleHelper.Random))
        {
            var model = Cfg.EnemyModels[BattleHelper.Random.Next(Cfg.EnemyModels.Count)];
            wave.Add(Units.CreateModelEnemy<Enemy>(stats, model, x, BattleHelper.Random.Next(-half, Math.Max(half, 1 - half))));
        }
    }
}

/// <summary>
/// A race against the clock: the boss rises again whenever he falls, stronger each time, and all damage counts. It ends when
/// the time is up or the leader falls, and is rewarded either way.
/// </summary>
[Stage(StageType.Trait)]
public sealed class TraitStage : DungeonStage
{
    BigInteger traitDamage;

    static CfgTraitStage Cfg => TableMgr.Tables.TbTraitStage.Data;

    public override int LimitTime => Cfg.LimitTime + ExtraTime;
    protected override bool IsLastFight => false;

    protected override void CreateWave(List<Enemy> wave, int posIndex) => wave.Add(Units.CreateEnemy<TraitBoss>(Cfg.StatsIds[0], Cfg.BossStyle, Cfg.WaveStart, 0));

    public override void OnUnitDeltaHp(Unit attacker, Unit sufferer, BigInteger deltaHp)
    {
        if (sufferer is Enemy) traitDamage -= deltaHp;
        base.OnUnitDeltaHp(attacker, sufferer, deltaHp);
    }

    public override bool OnEnemyDead(Enemy enemy)
    {
        base.OnEnemyDead(enemy);
        Units.CreateDeathEff(enemy);
        var fallen = Data.CurStageWaveIndex;
        // At once: he may fall again, or the time be up, before anybody hears of it.
        Data.CurStageWaveIndex = RefreshTraitBoss((TraitBoss)enemy, fallen);
        Pack(fallen);
        BattleWaveClear.SendEventMessage(Data.CurStageWaveIndex, Battle.Run);
        return false;
    }

    /// <summary>Gives him his next life, less what the last blow has left over; that may cost him several.</summary>
    static int RefreshTraitBoss(TraitBoss boss, int life)
    {
        var hp = boss.CurHp;
        while (hp.Sign <= 0)
        {
            var (stats, times) = DreamRun.Life(++life);
            foreach (var stat in stats.Stats) boss.SetBaseStats(stat.Type, stat.Value * times, isInit: true);
            hp += boss.GetStats(StatsType.HP);
        }
        boss.Rise(hp);
        return life;
    }

    void Pack(int level) => BattleRecordMgr.Inst.Record2StageVerifyData(StageVerifyType.StageVerifyPass, StageType.Trait, Data.CurStageId, level);

    public override Task OnStageWaveClear(int jumpWaveIndex)
    {
        StageWaveClearEvent.SendEventMessage(StageType.Trait, Data.CurStageId, jumpWaveIndex - 1);
        TellHealth(Units.CurEnemies[0]);
        return Task.CompletedTask;
    }

    protected override async Task OnStageFailed()
    {
        StopTimer();
        IsSettling = true;
        var level = Data.CurStageWaveIndex;
        Pack(level);
        var result = await StageService.Inst.RequestSettleDungeon(StageType.Trait, level, isSweep: false);
        if (IsGone) return;
        if (!result.Ok)
        {
            QuitDungeonEvent.SendEventMessage();
            return;
        }
        AtEnd = DataMgr.Inst.HoldBack(result.Reply!.DropDatas.Drop2List());
        Cut(CutAnimType.FadeHide, () =>
        {
            StagePassedEvent.SendEventMessage(StageType.Trait, level, StageService.Inst.GetMaxStageId(StageType.Trait, 1));
            QuitDungeonEvent.SendEventMessage(StageType.Trait, level, result.Reply!.DropDatas, traitDamage);
        });
    }
}

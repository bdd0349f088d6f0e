using System.Numerics;
using Cfg;
using Cfg.Battle;

namespace Halvost.Battle;

public sealed partial class BattleUnitMgr
{
    // The first enemy of a wave bears 2 in the log.
    const int firstIndex = 2;

    /// <param name="isPre">The wave that waits. Otherwise the one that waited, if there is one, steps forward.</param>
    public void CreateMainStageWaveEnemies(bool isPre, CfgMainStage cfg, int posIndex, long extraOffset)
    {
        if (!isPre && PreEnemies.Count > 0)
        {
            (CurEnemies, PreEnemies) = (PreEnemies, CurEnemies);
            return;
        }
        var wave = isPre ? PreEnemies : CurEnemies;
        RemoveEnemies(wave);
        var common = TableMgr.Tables.TbCommon.Data;
        var half = common.RoadLimitHeight / 2;
        var x = extraOffset + cfg.WaveStart + (long)posIndex * cfg.WaveGap;
        for (var layer = 0; layer < cfg.Nnumbers.Count; layer++)
        {
            for (var k = 0; k < cfg.Nnumbers[layer]; k++)
            {
                var y = 1;
                if (wave.Count > 0)
                {
                    x += common.StageEnemyGapX.Value;
                    y = BattleHelper.Random.Next(-half, Math.Max(half, 1 - half));
                }
                var models = cfg.Enemies[layer].List;
                var enemy = CreateModelEnemy<Enemy>(cfg.EnemyBaseStats, models[BattleHelper.Random.Next(models.Count)], x, y);
                enemy.Index = wave.Count + firstIndex;
                wave.Add(enemy);
            }
            x += common.StageEnemyWaveGapX.Value;
        }
    }

    public void CreateMainStageBoss(CfgMainStage cfg, BigInteger bossHp)
    {
        RemoveEnemies(CurEnemies);
        var boss = CreateModelEnemy<Enemy>(cfg.BossStats, cfg.BossModel, cfg.WaveStart, 1);
        if (bossHp.Sign > 0) DoUnitDeltaHp(boss, boss, new(bossHp - boss.CurHp));
        CurEnemies.Add(boss);
    }

    public T CreateEnemy<T>(int statsId, int styleId, long posX, int posY) where T : Enemy, new() =>
        Create<T>(statsId, statsId, TableMgr.Tables.TbUnitStyle.Get(styleId), null, posX, posY);

    public T CreateModelEnemy<T>(int statsId, int modelId, long posX, int posY) where T : Enemy, new()
    {
        var model = TableMgr.Tables.TbEnemyModel.Get(modelId);
        return Create<T>(modelId, statsId, TableMgr.Tables.TbUnitStyle.Get(model.UnitStyle), model, posX, posY);
    }

    T Create<T>(int cfgId, int statsId, CfgUnitStyle style, CfgEnemyModel? model, long posX, int posY) where T : Enemy, new()
    {
        var enemy = new T { SPosX = posX * 100, PosY = posY };
        var stats = TableMgr.Tables.TbEnemyStats.Get(statsId);
        enemy.Init(ServicesMgr, BattleCamp.Enemy, cfgId, style, BulletOf(style), stats.IsBoss, null);
        foreach (var stat in stats.Stats)
            enemy.SetBaseStats(stat.Type, model is not null && model.StatsRatio.TryGetValue(stat.Type, out var ratio) ? stat.Value * ratio / BattleHelper.One : stat.Value, true);
        enemy.SetView(BattleHelper.CreateUnitView(UnitParent, enemy, style.ResPath, style.Skin));
        BattleUnitCreated.SendEventMessage(BattleType.MainLine, enemy);
        return enemy;
    }

    public void RemoveEnemy(Enemy enemy)
    {
        BattleHelper.ReleaseUnitView(enemy);
        CurEnemies.Remove(enemy);
    }

    public static void RemoveEnemies(List<Enemy> list)
    {
        foreach (var enemy in list) BattleHelper.ReleaseUnitView(enemy);
        list.Clear();
    }
}

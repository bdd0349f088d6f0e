using Cfg;
using Cfg.Battle;

namespace Halvost.Battle;

/// <summary>One guard behind the other.</summary>
[Stage(StageType.Gem)]
public sealed class GemStage : DungeonStage
{
    CfgGemStage Cfg => TableMgr.Tables.TbGemStage.Get(Data.CurStageId);

    public override int SceneId => Cfg.SceneId;

    protected override void CreateWave(List<Enemy> wave, int posIndex) => wave.Add(Units.CreateEnemy<Enemy>(
        Cfg.EnemyStats[posIndex], Cfg.EnemyStyles[posIndex % Cfg.EnemyStyles.Count], Cfg.WaveStart + (long)posIndex * Cfg.WaveGap, 1));
}

/// <summary>A boss who sits on the gold.</summary>
[Stage(StageType.Coin)]
public sealed class CoinStage : DungeonStage
{
    CfgGoldStage Cfg => TableMgr.Tables.TbGoldStage.Get(Data.CurStageId);

    public override int SceneId => Cfg.SceneId;

    protected override void CreateWave(List<Enemy> wave, int posIndex) => wave.Add(Units.CreateEnemy<Enemy>(Cfg.BossStats, Cfg.BossStyle, Cfg.WaveStart, 0));
}

/// <summary>Groups of guards, each around a building that has to fall too.</summary>
[Stage(StageType.Relic)]
public sealed class RelicStage : DungeonStage
{
    static CfgRelicStage Cfg => TableMgr.Tables.TbRelicStage.Data;

    public override int SceneId => Cfg.SceneIds[Data.CurStageId % Cfg.SceneIds.Count];
    public override int LimitTime => Cfg.LimitTime + ExtraTime;

    protected override void CreateWave(List<Enemy> wave, int posIndex)
    {
        var (common, half) = (TableMgr.Tables.TbCommon.Data, TableMgr.Tables.TbCommon.Data.RoadLimitHeight / 2);
        var (stats, x) = (Data.CurStageId + Cfg.StartStatsId - 1, Cfg.WaveStart + (long)posIndex * Cfg.WaveGap);
        wave.Add(Units.CreateModelEnemy<Enemy>(stats, Cfg.BuildingModels[Data.CurStageId % Cfg.BuildingModels.Count], x, 1));
        for (var i = 0; i < Cfg.EnemyCount; i++, x += common.StageEnemyGapX.Value)
        {
            var model = Cfg.EnemyModels[BattleHelper.Random.Next(Cfg.EnemyModels.Count)];
            wave.Add(Units.CreateModelEnemy<Enemy>(stats, model, x, BattleHelper.Random.Next(-half, Math.Max(half, 1 - half))));
        }
    }
}

using Cfg;
using Cfg.Battle;

namespace Halvost.Battle;

/// <summary>The road that the main battle is fought on.</summary>
public sealed partial class BattleSceneMgr(BattleMgr runner) : IBattleSceneHelper
{
    long lastScenePos;

    public Node? UnitRoot { get; private set; }
    public Node? BulletRoot { get; private set; }
    public Node? SkillRoot { get; private set; }

    public void Init(int sceneId) => Init(TableMgr.Tables.TbScene.Get(sceneId));

    public void Init(CfgScene cfgScene)
    {
        Clear();
    }

    public long GetScreenPos() => BattleCameraMgr.Inst.PosX - (long)MathF.Floor(TableMgr.Tables.TbCommon.Data.LeaderPos.X);

    /// <summary>While a whole wave or a boss stands ahead the leader runs.</summary>
    public bool NeedCutScene()
    {
        var data = runner.Data;
        if (data.CurStageType != StageType.Main) return true;
        var stage = TableMgr.Tables.TbMainStage.Get(data.CurStageId);
        return ((BattleUnitMgr)runner.ServiceMgr.GetService<IBattleUnitHelper>()).CurEnemies.Count == stage.WaveNum || !data.InLoop && data.CurStageWaveIndex == stage.WaveCount;
    }

    public void UpdateSceneByPos(long scenePos, bool isJumpTo) => lastScenePos = scenePos;

    public void ResetPos() { }
    public void Clear() => lastScenePos = 0;
    public void Update(double deltaTime) { }
    public void UpdateView(double deltaTime) { }
    public void Dispose() => Clear();
}

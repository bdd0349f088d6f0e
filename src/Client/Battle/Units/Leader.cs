namespace Halvost.Battle;

public class Leader : Unit
{
    bool cuttingScene;

    public CfgLeaderSkin? CfgSkin { get; private set; }

    public void SetSkin(int skinId) => CfgSkin = TableMgr.Tables.TbLeaderSkin.GetOrDefault(skinId);

    public override Unit? GetTarget() =>
        Units.SearchEnemies(Camp, SearchType.RangeAll, Pos, SearchTargetType.AllEnemy, GetStatsInt(StatsType.AR), 0) is [var first, ..] ? first : null;

    public override void AIUpdate(double deltaTime)
    {
        DoIdle();
        var cutting = false;
        if (GetTarget() is { } target)
        {
            var inRange = Math.Abs(target.PosX - PosX) <= GetStatsInt(StatsType.AR);
            var isSameWay = target.GetStats(StatsType.MS).Sign == GetStats(StatsType.MS).Sign;
            if (!inRange) DoMove(isSameWay ? TableMgr.Tables.TbCommon.Data.CutSceneSpeed : GetStatsInt(StatsType.MS), deltaTime);
            else
            {
                if (isSameWay) DoMove(target.GetStatsInt(StatsType.MS), deltaTime);
                DoAttack(target);
            }
        }
        else if (!Units.IsNextWaveNear(this))
        {
            cutting = ServiceMgr.GetService<IBattleSceneHelper>().NeedCutScene();
            DoMove(cutting ? TableMgr.Tables.TbCommon.Data.CutSceneSpeed : GetStatsInt(StatsType.MS), deltaTime);
        }
        if (cutting == cuttingScene) return;
        cuttingScene = cutting;
        LeaderCutSceneSwitchEvent.SendEventMessage(cutting);
    }

    /// <summary>Without winding up; luck may send a second and a third shot along, which do the same as the first.</summary>
    public override void DoAttack(Unit target)
    {
        if (IsCooling || ShootPause) return;
        CurAnimType |= UnitAnim.AnimType.skill;
        StartCooling();
        if (CfgBullet is null)
        {
            Log.Error("No Bullet Config!");
            return;
        }
        var shots = 1;
        if (BattleHelper.Happens(GetStatsInt(StatsType.DS))) shots++;
        if (BattleHelper.Happens(GetStatsInt(StatsType.TS))) shots++;
        var hit = Units.GetHitDamage(this, target, new(GetBaseAttackDamage(), DeltaHpType.NormalAtk));
        for (var i = 0; i < shots; i++)
        {
            Units.DoUnitDeltaPreHp(target, hit.DeltaHp);
            Shoot(target, hit);
        }
    }
}

/// <summary>Stands where he is put and fights the leader of the other side.</summary>
public sealed class ArenaLeader : Leader
{
    protected override BigInteger WorkOut(StatsType type) => type == StatsType.MS ? BigInteger.Zero : base.WorkOut(type);

    public override Unit? GetTarget() => Units.GetLeader(Camp == BattleCamp.Player ? BattleCamp.Enemy : BattleCamp.Player);

    public override void AIUpdate(double deltaTime)
    {
        DoIdle();
        if (GetTarget() is { } target) DoAttack(target);
    }
}

namespace Halvost.Battle;

public class Enemy : Unit
{
    /// <summary>Its number in the wave, by which the log names it.</summary>
    public int Index { get; set; }

    public override Unit? GetTarget() => Units.GetLeader(BattleCamp.Player);

    public override void AIUpdate(double deltaTime)
    {
        DoIdle();
        if (GetTarget() is not { } target) return;
        if (Math.Abs(target.PosX - PosX) <= GetStatsInt(StatsType.AR)) DoAttack(target);
        // Buildings stand.
        else if (GetStatsInt(StatsType.MS) is not 0 and var speed) DoMove(speed, deltaTime);
    }
}

/// <summary>Sleeps at first, then takes its true shape, and only then fights.</summary>
public sealed class TraitBoss : Enemy
{
    DurationTimer? freezeTimer;
    bool sleeping;
    double transTime;

    public override void Init(BattleServiceMgr serviceMgr, BattleCamp camp, int cfgId, CfgUnitStyle style, CfgBullet? bullet, bool isBoss, Dictionary<EquipmentType, int>? equipments)
    {
        base.Init(serviceMgr, camp, cfgId, style, bullet, isBoss, equipments);
        var stage = TableMgr.Tables.TbTraitStage.Data;
        transTime = stage.TransTime;
        sleeping = true;
        freezeTimer = new(stage.SleepTime - transTime);
        CurAnimType = UnitAnim.AnimType.sleep;
    }

    /// <summary>While it sleeps it shows neither hits nor death.</summary>
    public override void DoDeltaHp(BigInteger delta)
    {
        if (freezeTimer is null) base.DoDeltaHp(delta);
        else Suffer(delta);
    }

    /// <summary>Another life, with so much of it left.</summary>
    public void Rise(BigInteger hp)
    {
        CurHp = PreHp = hp;
        if (CurAnimType.HasFlag(UnitAnim.AnimType.die)) CurAnimType = UnitAnim.AnimType.idle | UnitAnim.AnimType.hit;
    }

    public override void AIUpdate(double deltaTime)
    {
        if (!FreezeUpdate(deltaTime)) base.AIUpdate(deltaTime);
    }

    bool FreezeUpdate(double deltaTime)
    {
        if (freezeTimer is null) return false;
        var isRunning = freezeTimer.Update(deltaTime);
        if (!isRunning && !sleeping)
        {
            freezeTimer = null;
            return false;
        }
        if (!isRunning)
        {
            sleeping = false;
            freezeTimer = new(transTime);
        }
        CurAnimType = sleeping ? UnitAnim.AnimType.sleep : UnitAnim.AnimType.trans;
        return true;
    }
}

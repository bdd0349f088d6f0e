namespace Halvost.Battle;

public abstract partial class Unit
{
    // The attack clock in seconds: ready, winding up since -1, cooling since 0.
    const double ready = -2, windUp = -1, strike = -0.9;
    // Sums of sixtieths fall short of whole numbers.
    const double tolerance = 1e-9;

    double atkGapTimer, recoverGapTimer;

    protected bool IsCooling => atkGapTimer >= 0;

    protected void StartCooling() => atkGapTimer = 0;

    public void AttackCoolingUpdate(double deltaTime)
    {
        if (atkGapTimer < windUp) return;
        atkGapTimer += deltaTime;
        if (atkGapTimer + tolerance >= BattleHelper.One / Math.Max(1e-3, (double)GetStats(StatsType.ASPD))) atkGapTimer = ready;
    }

    public virtual void DoAttack(Unit target)
    {
        if (IsCooling) return;
        if (atkGapTimer == ready)
        {
            atkGapTimer = windUp;
            CurAnimType |= UnitAnim.AnimType.skill;
            if (CfgUnitStyle.AtkSfx != SoundType.None) SounndPlayEvent.SendEventMessage(CfgUnitStyle.AtkSfx);
            return;
        }
        if (atkGapTimer <= strike + tolerance) return;
        StartCooling();
        var hit = Units.GetHitDamage(this, target, new(GetBaseAttackDamage(), DeltaHpType.NormalAtk));
        if (CfgBullet is null) Units.DoUnitDeltaHp(this, target, hit);
        else
        {
            Units.DoUnitDeltaPreHp(target, hit.DeltaHp);
            Shoot(target, hit);
        }
    }

    /// <summary>Of one normal attack, before chance and the target have their say. Always at least one point.</summary>
    public BigInteger GetBaseAttackDamage()
    {
        var damage = -GetStats(StatsType.ATK) * (BattleHelper.One + GetStats(StatsType.BasicATK)) / BattleHelper.One;
        return damage.Sign >= 0 ? BigInteger.MinusOne : damage;
    }

    public virtual void Shoot(Unit target, DeltaHpInfo info)
    {
        var style = CfgUnitStyle;
        var start = new BattlePoint(style.ShootPos.X * style.Scale * Dir + PosX, PosY);
        ServiceMgr.GetService<IBattleBulletHelper>().CreateBullet(this, CfgBullet!, start, (int)(style.ShootPos.Y * style.Scale), target, info, style.Scale);
        BattleUnitShootEvent.SendEventMessage(this);
    }

    /// <summary>Once a second.</summary>
    public virtual void HpRecoverUpdate(double deltaTime)
    {
        recoverGapTimer += deltaTime;
        if (recoverGapTimer + tolerance < 1) return;
        recoverGapTimer -= 1;
        var most = GetStats(StatsType.HP);
        if (CurHp.IsZero || CurHp >= most) return;
        var isLow = most / 2 > CurHp;
        var regained = GetStats(StatsType.HPR) * (BattleHelper.One + GetStats(StatsType.HPRA)) / BattleHelper.One;
        if (isLow) regained = regained * (BattleHelper.One + GetStats(StatsType.HPRLA)) / BattleHelper.One;
        if (regained.Sign > 0) BattleRecordMgr.Inst.OnUnitHPR(BattleRecordMgr.TypeOf(this), Units.DoUnitDeltaHp(this, this, new(regained)), this);
        var more = most * GetStats(StatsType.TraitHPR) / BattleHelper.One;
        if (more.Sign > 0) BattleRecordMgr.Inst.OnUnitRHPR(BattleRecordMgr.TypeOf(this), Units.DoUnitDeltaHp(this, this, new(more)), this);
    }
}

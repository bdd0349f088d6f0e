namespace Halvost.Battle;

/// <summary>
/// Whoever fights. A unit chooses its target, walks, attacks and recovers; what a hit does is decided by the unit helper
/// of its battle.
/// </summary>
public abstract partial class Unit
{
    IBattleUnitHelper? units;

    public BattleServiceMgr ServiceMgr { get; private set; } = null!;
    public BattleCamp Camp { get; private set; }

    /// <summary>The way it looks: 1 to the right, -1 to the left. Each side looks at the other.</summary>
    public int Dir => Camp == BattleCamp.Player ? 1 : -1;

    /// <summary>Row of the leader, pet, enemy model or set of stats.</summary>
    public int CfgId { get; private set; }
    public bool IsBoss { get; private set; }
    public CfgUnitStyle CfgUnitStyle { get; private set; } = null!;

    /// <summary>None: it hits with its own hands.</summary>
    public CfgBullet? CfgBullet { get; private set; }

    /// <summary>Levels of what the figure holds; null for those who hold nothing.</summary>
    public Dictionary<EquipmentType, int>? Equipments { get; private set; }

    /// <summary>Null where nobody looks.</summary>
    public UnitViewBase? View { get; private set; }

    /// <summary>In ten-thousandths of a scene unit.</summary>
    public long SPosX { get; set; }
    public int PosY { get; set; }

    /// <summary>In hundredths of a scene unit; halves go to the even neighbour.</summary>
    public long PosX => (long)Math.Round(SPosX / 100.0);
    public BattlePoint Pos => new(PosX, PosY);

    public UnitAnim.AnimType CurAnimType { get; set; }

    /// <summary>It neither moves nor attacks, but recovers.</summary>
    public bool AIPause { get; set; }
    public bool ShootPause { get; set; }

    protected IBattleUnitHelper Units => units ??= ServiceMgr.GetService<IBattleUnitHelper>();

    public virtual void Init(BattleServiceMgr serviceMgr, BattleCamp camp, int cfgId, CfgUnitStyle style, CfgBullet? bullet, bool isBoss, Dictionary<EquipmentType, int>? equipments)
    {
        (ServiceMgr, Camp, CfgId, CfgUnitStyle, CfgBullet, IsBoss, Equipments) = (serviceMgr, camp, cfgId, style, bullet, isBoss, equipments);
        CurAnimType = UnitAnim.AnimType.idle;
        atkGapTimer = ready;
        recoverGapTimer = 0;
    }

    public void SetView(UnitViewBase? view) => View = view;

    public void ReplaceEquipments(EquipmentType type, int level)
    {
        if (Equipments is null) return;
        Equipments[type] = level;
        View?.RefreshEquipments(type, level);
    }

    /// <summary>Hides the unit and holds it, as when something has swallowed it.</summary>
    public void SwitchPause(bool pause, bool aiPause)
    {
        View?.Node.SetActive(!pause);
        (ShootPause, AIPause) = (pause, aiPause);
    }

    int standIns;

    /// <summary>Something takes its place for a while, and goes again: meanwhile it is hidden and does not shoot.</summary>
    /// <param name="isHeld">It does not move either.</param>
    public void StandIn(bool begins, bool isHeld)
    {
        standIns += begins ? 1 : -1;
        SwitchPause(standIns > 0, standIns > 0 && isHeld);
    }

    /// <param name="delta">In ten-thousandths of a scene unit.</param>
    public virtual void DoDeltaPos(long delta) => SPosX += delta;

    /// <summary>One step, at least the smallest one. A speed of 0 goes left.</summary>
    /// <param name="speed">Hundredths of a scene unit a second.</param>
    public virtual void DoMove(int speed, double deltaTime)
    {
        var step = (long)Math.Round(speed * 100.0 * deltaTime);
        DoDeltaPos(speed > 0 ? Math.Max(step, 1) : Math.Min(step, -1));
        CurAnimType = UnitAnim.AnimType.run;
    }

    public virtual void DoIdle() => CurAnimType = UnitAnim.AnimType.idle;

    public abstract Unit? GetTarget();
    public abstract void AIUpdate(double deltaTime);

    public virtual void Update(double deltaTime)
    {
        if (IsDead) return;
        if (!AIPause) AIUpdate(deltaTime);
        AttackCoolingUpdate(deltaTime);
        HpRecoverUpdate(deltaTime);
    }

    public override string ToString() => $"{GetType().Name} {CfgId}";
}

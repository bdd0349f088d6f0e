namespace Halvost.Battle;

/// <summary>A sphere at the leader's side that shoots on its own clock.</summary>
public sealed class SkillBattleSphere : StrikeSkill
{
    /// <summary>How far behind and below the first one a second sphere floats.</summary>
    public const int Aside = 20;

    const double ready = -1;
    double atkGapTimer;

    protected override void OnStart() => atkGapTimer = 0;

    protected override void OnUpdate(double deltaTime)
    {
        if (!IsRunning) return;
        AttackCoolingUpdate(deltaTime);
        if (atkGapTimer == ready && FirstTarget is { } target) DoAttack(target);
    }

    void AttackCoolingUpdate(double deltaTime)
    {
        if (atkGapTimer < 0) return;
        atkGapTimer += deltaTime;
        if (atkGapTimer + 1e-6 >= BattleHelper.One / (double)P(2)) atkGapTimer = ready;
    }

    void DoAttack(Unit target)
    {
        var hit = Reserve(target);
        var start = Owner.Pos + new BattlePoint(P(0), P(1));
        (View as SkillViewBattleSphere)?.OnShoot();
        Home(target, start, 0, hit);
        if (EffectType == 1)
        {
            Units.DoUnitDeltaPreHp(target, hit.DeltaHp);
            Home(target, start - new BattlePoint(Aside, Aside), 0, hit);
        }
        atkGapTimer = 0;
    }
}

/// <summary>A beast beside the leader that breathes three bolts.</summary>
public sealed class SkillSummonHydra : StrikeSkill
{
    public long PosX => Owner.PosX + P(0);
    public int PosY => Owner.PosY + P(1);

    protected override void OnFire()
    {
        var (start, hit, band) = (new BattlePoint(PosX, PosY), RawHit, TableMgr.Tables.TbCommon.Data.RoadLimitHeight / 2);
        for (var way = 1; way >= -1; way--) Land(start, new(PosX + P(3), PosY + way * band), P(2), hit);
    }
}

/// <summary>Something in the air that follows the enemies.</summary>
public abstract class HoveringSkill : StrikeSkill
{
    public BattlePoint ViewPos { get; protected set; }

    protected double TargetX => FirstTarget?.PosX ?? Owner.PosX + Dir * Range;

    protected void Follow(double deltaTime, int speed, int near)
    {
        var way = TargetX - ViewPos.X;
        if (Math.Abs(way) <= near) return;
        ViewPos += new BattlePoint(Math.CopySign(Math.Min(speed * deltaTime, Math.Abs(way)), way), 0);
    }
}

public sealed class SkillBombardier : HoveringSkill
{
    const int near = 20;

    protected override void OnStart() => ViewPos = new(TargetX, P(0) + Owner.PosY);

    protected override void OnUpdate(double deltaTime)
    {
        if (IsRunning) Follow(deltaTime, P(1), near);
    }

    protected override void OnFire()
    {
        int Aside() => BattleHelper.Random.Next(2) != 0 ? P(2) : -P(2);
        var (x, y) = (Aside(), Aside());
        // Bombs land on the road, however far they scatter.
        var road = TableMgr.Tables.TbCommon.Data.RoadLimitHeight / 2;
        Land(new(ViewPos.X, Owner.PosY), new(ViewPos.X + x, Owner.PosY + Math.Clamp(y, -road, road)), (int)ViewPos.Y - Owner.PosY, RawHit);
    }
}

public sealed class SkillDarkClouds : HoveringSkill
{
    /// <summary>So high it is out of sight.</summary>
    public const int HideHeight = 900;

    double struckAt;

    protected override void OnStart() => ViewPos = new(Owner.PosX, P(0));

    protected override void OnUpdate(double deltaTime)
    {
        if (IsRunning) Follow(deltaTime, P(1), P(2));
        else if (ViewPos.Y < HideHeight) ViewPos += new BattlePoint(0, P(1) * deltaTime);
    }

    /// <summary>Only on those beneath it.</summary>
    protected override bool CanFire()
    {
        if (Units.SearchEnemies(Owner.Camp, SearchType.RangeAll, ViewPos, SearchTargetType.AllEnemy, P(2), 0) is not [var first, ..]) return false;
        struckAt = first.PosX;
        return true;
    }

    protected override void OnFire()
    {
        var at = new BattlePoint(struckAt, Owner.PosY);
        Land(at, at, 0, RawHit);
    }
}

/// <summary>Strikes one boss, harder with every shot of the leader.</summary>
public sealed class SkillThunderstormClouds : StrikeSkill
{
    readonly EventGroup eventListeners = new();

    public Unit? Target { get; private set; }
    public int ExtraDamageLevel { get; private set; }

    public override List<Unit> GetTargets(SearchTargetType targetType) => Search(SearchTargetType.BossEnemy, Range, Range);

    protected override void OnStart()
    {
        (Target, ExtraDamageLevel) = (FirstTarget, 0);
        eventListeners.Clear();
        eventListeners.AddListener<BattleUnitShootEvent>(e =>
        {
            if (e.Unit == Owner) ExtraDamageLevel++;
        });
    }

    public override System.Numerics.BigInteger GetSkillDamage() => base.GetSkillDamage() * ((long)ExtraDamageLevel * P(0) + BattleHelper.One) / BattleHelper.One;

    protected override void OnFire()
    {
        if (Target is null) return;
        Units.DoUnitDeltaHp(Owner, Target, GetFinalHitDamage(Target));
        ExtraDamageLevel = Math.Min(ExtraDamageLevel + 1, P(1));
    }

    /// <summary>Without a boss, or after him, there is nothing left to do.</summary>
    protected override void OnEffectDelayOver()
    {
        if (Target is null) DurationOver();
    }

    protected override void OnUpdate(double deltaTime)
    {
        if (Target is not { IsDead: true }) return;
        Target = null;
        if (IsRunning) DurationOver();
    }

    protected override void OnOver() => eventListeners.Clear();
    protected override void OnDeInit() => eventListeners.Clear();
}

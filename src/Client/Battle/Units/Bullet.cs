namespace Halvost.Battle;

/// <summary>Carries a hit to a unit, or to a place.</summary>
public sealed class Bullet
{
    const int Fall = 2, Arc = 1;

    readonly List<Unit> hitTargets = [];
    DeltaHpInfo deltaHpInfo;
    Action<DeltaHpInfo, Unit>? onHit;
    double totalTime, timer, delayMoveTimer;
    DurationTimer? hideTimer;
    bool hitted;

    public BattleServiceMgr ServiceMgr { get; private set; } = null!;
    public BulletView? View { get; set; }
    public CfgBullet Cfg { get; private set; } = null!;
    public BattlePoint StartPos { get; private set; }
    public int StartHeight { get; private set; }
    public BattlePoint EndPos { get; private set; }
    public SearchTargetType TargetType { get; private set; }
    public Unit Releaser { get; private set; } = null!;
    public Unit? Target { get; private set; }
    public long PosX { get; private set; }
    public int PosY { get; private set; }

    /// <summary>Above the road at that place.</summary>
    public int Height { get; private set; }

    /// <summary>How much of the flight is behind it.</summary>
    public double Ratio => totalTime > 0 ? Math.Clamp(timer / totalTime, 0, 1) : 1;

    public void Init(BattleServiceMgr serviceMgr, Unit releaser, CfgBullet cfg, BattlePoint start, int startHeight, Unit target, DeltaHpInfo info, Action<DeltaHpInfo, Unit>? hitAction)
    {
        Begin(serviceMgr, releaser, cfg, start, startHeight, info);
        (Target, onHit) = (target, hitAction);
        TargetType = target is Leader ? SearchTargetType.Leader : SearchTargetType.AllEnemy;
        var targetSpeed = target.GetStatsInt(StatsType.MS);
        totalTime = cfg.MainAxisY ? Seconds(startHeight, cfg.Speed) : Seconds(Math.Abs(target.PosX - start.X), cfg.Speed - targetSpeed);
        EndPos = cfg.FlyType == Fall ? target.Pos : Aim(target, totalTime * targetSpeed);
    }

    public void Init(BattleServiceMgr serviceMgr, Unit releaser, CfgBullet cfg, BattlePoint start, int startHeight, BattlePoint end, DeltaHpInfo info, SearchTargetType targetType)
    {
        Begin(serviceMgr, releaser, cfg, start, startHeight, info);
        (EndPos, TargetType) = (end, targetType);
        totalTime = Seconds(cfg.MainAxisY ? startHeight : Math.Abs(end.X - start.X), cfg.Speed);
    }

    void Begin(BattleServiceMgr serviceMgr, Unit releaser, CfgBullet cfg, BattlePoint start, int startHeight, DeltaHpInfo info)
    {
        (ServiceMgr, Releaser, Cfg, StartPos, StartHeight, deltaHpInfo) = (serviceMgr, releaser, cfg, start, startHeight, info);
        (PosX, PosY, Height) = ((long)Math.Floor(start.X), (int)Math.Floor(start.Y), startHeight);
        delayMoveTimer = cfg.DelayMove / (double)BattleHelper.One;
    }

    // What runs away faster than the bullet flies is hit at once: better than never.
    static double Seconds(double distance, int speed) => speed > 0 ? distance / speed : 0;

    /// <summary>Somewhere on the body, on the side from which the bullet comes, where the target will be by then.</summary>
    BattlePoint Aim(Unit target, double way)
    {
        var style = target.CfgUnitStyle;
        var lead = style.Bullet == 0 ? Math.Floor(way) : 0;
        var x = BattleHelper.Random.Next(Math.Max(1, (int)(Math.Abs(style.Scale) * style.ShadowSize.X * 0.5f)));
        var y = BattleHelper.Random.Next(Math.Max(1, style.Height / 2));
        return new(lead + target.PosX - (StartPos.X < target.PosX ? x : 0), y + target.PosY);
    }

    public void Update(double deltaTime)
    {
        if (delayMoveTimer > 0)
        {
            delayMoveTimer -= deltaTime;
            return;
        }
        if (hideTimer is not null)
        {
            hideTimer.Update(deltaTime);
            if (!hideTimer.IsOver) return;
            hideTimer = null;
            Destroy();
            return;
        }
        if (hitted) return;
        timer += deltaTime;
        var ratio = Ratio;
        UpdatePos(ratio);
        CheckHit(ratio);
    }

    void UpdatePos(double ratio)
    {
        PosX = (long)Math.Floor(StartPos.X + (EndPos.X - StartPos.X) * ratio);
        PosY = (int)Math.Floor(StartPos.Y + (EndPos.Y - StartPos.Y) * ratio);
        var rest = 1 - ratio;
        Height = Cfg.FlyType switch
        {
            Fall => (int)Math.Floor(rest * StartHeight),
            Arc => (int)Math.Floor(rest * rest * StartHeight + 2 * ratio * rest * (StartHeight + Cfg.DeltaHeight)),
            _ => StartHeight,
        };
    }

    void CheckHit(double ratio)
    {
        hitTargets.Clear();
        if (ratio >= 1)
        {
            if (Target is null) hitTargets.AddRange(Search(Cfg.HitRange, Cfg.HitRange));
            else if (!Target.IsDead) hitTargets.Add(Target);
            Hit();
            return;
        }
        if (Cfg.ArrivedHit) return;
        if (Target is null)
        {
            hitTargets.AddRange(Search(Cfg.HitRange, Cfg.HitRange));
            if (hitTargets.Count > 0) Hit();
            return;
        }
        var style = Target.CfgUnitStyle;
        if (style.Scale * style.ShadowSize.X * 0.5f + Cfg.HitRange <= Math.Abs(Target.PosX - PosX)) return;
        if (!Target.IsDead) hitTargets.Add(Target);
        if (deltaHpInfo.Type == DeltaHpType.NormalAtk)
        {
            foreach (var other in Search(Releaser.GetStatsInt(StatsType.HR), 0))
                if (other != Target) hitTargets.Add(other);
        }
        Hit();
    }

    List<Unit> Search(int rangeX, int rangeY) =>
        ServiceMgr.GetService<IBattleUnitHelper>().SearchEnemies(Releaser.Camp, SearchType.RangeAll, new(PosX, PosY), TargetType, rangeX, rangeY);

    void Hit()
    {
        hitted = true;
        if (Cfg.HitEffectPath.Length > 0)
        {
            var way = EndPos - StartPos;
            ServiceMgr.GetService<IBattleEffectHelper>().CreateEffect(Cfg.HitEffectPath, new BattlePoint(PosX, PosY + Height), Cfg.HitNoRotatation ? default : new((float)way.X, (float)way.Y));
        }
        if (Cfg.HitShake) CameraPunchEvent.SendEventMessage();
        var units = ServiceMgr.GetService<IBattleUnitHelper>();
        foreach (var unit in hitTargets)
        {
            var applied = units.DoUnitDeltaHp(Releaser, unit, units.GetHitDamage(Releaser, unit, deltaHpInfo));
            onHit?.Invoke(applied, unit);
        }
        onHit = null;
        View?.DoHit(hitTargets);
        if (Cfg.DelayHide < 1) Destroy();
        else hideTimer = new(Cfg.DelayHide / (double)BattleHelper.One);
    }

    public void Destroy() => ServiceMgr.GetService<IBattleBulletHelper>().DestroyBullet(this);
}

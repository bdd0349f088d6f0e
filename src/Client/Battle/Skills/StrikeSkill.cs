namespace Halvost.Battle;

/// <summary>Sends something at the enemies with every firing, and keeps nothing between two of them.</summary>
public abstract class StrikeSkill : Skill
{
    IBattleBulletHelper? bullets;

    IBattleBulletHelper Bullets => bullets ??= ServiceMgr.GetService<IBattleBulletHelper>();

    protected int Range => Cfg.EffectRange;
    protected BattlePoint OwnerPos => Owner.Pos;

    /// <summary>Where nobody stands, it still goes somewhere.</summary>
    protected BattlePoint Ahead(double way, double y = 0) => new(OwnerPos.X + way, y);

    protected void Home(Unit target, BattlePoint start, int height, DeltaHpInfo hit, float scale = 0) =>
        Bullets.CreateBullet(Owner, Bullet, start, height, target, hit, scale);

    /// <summary>Hits whoever is there when it arrives, or already on its way.</summary>
    protected void Land(BattlePoint start, BattlePoint end, int height, DeltaHpInfo hit, float scale = 0, CfgBullet? bullet = null) =>
        Bullets.CreateBullet(Owner, bullet ?? Bullet, start, height, end, hit, SearchTargetType.AllEnemy, scale);

    /// <summary>Straight down on the first enemy, or on the place where one would stand.</summary>
    protected void Drop(int height, BattlePoint otherwise, float scale = 0)
    {
        var at = FirstTarget?.Pos ?? otherwise;
        Land(at, at, height, RawHit, scale);
    }

    /// <summary>Reserves its damage, so that the next one looks for somebody else.</summary>
    protected DeltaHpInfo Reserve(Unit target)
    {
        var hit = GetFinalHitDamage(target);
        Units.DoUnitDeltaPreHp(target, hit.DeltaHp);
        return hit;
    }
}

public sealed class SkillBigPress : StrikeSkill
{
    protected override void OnFire() => Drop(P(0), Ahead(Range), Dir);
}

public sealed class SkillLightningStrikes : StrikeSkill
{
    protected override void OnFire() => Drop(0, Ahead(Range));
}

public sealed class SkillLordOfHell : StrikeSkill
{
    protected override void OnFire() => Drop(P(0), Ahead(Range));
}

public sealed class SkillPyrokinesis : StrikeSkill
{
    protected override void OnFire() => Drop(0, Ahead(Range, Owner.PosY));
}

public sealed class SkillTerrify : StrikeSkill
{
    protected override void OnFire() => Drop(P(0), Ahead(Range, Owner.PosY));
}

public sealed class SkillMeteorShower : StrikeSkill
{
    /// <summary>The last firing is due at the end: one interval more lets it come.</summary>
    protected override void OnStart() => ExtraEffectDuration = Cfg.EffectSpeed > 0 ? Cfg.Duration / Cfg.EffectSpeed : 0;

    protected override void OnFire() => Drop(P(0), Ahead(Dir * Range), Dir);
}

public sealed class SkillReaper : StrikeSkill
{
    protected override void OnFire()
    {
        if (FirstTarget is { } target) Home(target, target.Pos, P(0), RawHit);
        else Land(Ahead(Range), Ahead(Range), P(0), RawHit);
    }
}

public sealed class SkillBirdStrike : StrikeSkill
{
    protected override void OnFire()
    {
        var found = GetTargets(SearchTargetType.NoPreDeadEnemy);
        if (found.Count == 0)
        {
            Land(Ahead(Dir * (Range - P(0))), Ahead(Range, Owner.PosY), P(1), RawHit);
            return;
        }
        var target = found[BattleHelper.Random.Next(found.Count)];
        Home(target, new(target.PosX - Dir * P(0), target.PosY), P(1), RawHit);
    }
}

public sealed class SkillDetonativeSlime : StrikeSkill
{
    protected override void OnFire()
    {
        if (FirstTarget is { } target) Land(new(target.PosX - Dir * P(0), 0), new(target.PosX, Owner.PosY), P(1), RawHit, Dir);
        else Land(Ahead(Dir * (Range - P(0))), Ahead(Range, Owner.PosY), P(1), RawHit, Dir);
    }
}

public sealed class SkillEggThrow : StrikeSkill
{
    protected override void OnFire()
    {
        var (start, height) = (Ahead(0, Owner.PosY + 1), Owner.CfgUnitStyle.Height / 2);
        if (FirstTarget is { } target) Home(target, start, height, Reserve(target));
        else Land(start, Ahead(Range, Owner.PosY + 1), height, RawHit);
    }
}

/// <summary>Runners that come from behind.</summary>
public sealed class SkillTroops : StrikeSkill
{
    protected override void OnFire()
    {
        var common = TableMgr.Tables.TbCommon.Data;
        var start = Ahead(-Dir * common.SceneWidth / 2, Owner.PosY + BattleHelper.Random.Next(-common.RoadLimitHeight / 2, common.RoadLimitHeight / 2));
        if (FirstTarget is { } target) Home(target, start, 0, Reserve(target), Dir);
        else Land(start, new(start.X + 2 * common.SceneWidth, start.Y), 0, new(0, DeltaHpType.Skill, Cfg.Id), Dir);
    }
}

/// <summary>Falls anywhere in front of the leader.</summary>
public sealed class SkillMeteorSwarm : StrikeSkill
{
    int bulletIndex;

    protected override void OnFire()
    {
        bulletIndex = (bulletIndex + 1) % Cfg.EffectBullets.Count;
        var bullet = TableMgr.Tables.TbBullet.Get(Cfg.EffectBullets[bulletIndex]);
        var band = Math.Max(0, TableMgr.Tables.TbCommon.Data.RoadLimitHeight - bullet.HitRange) / 2;
        var end = new BattlePoint(Owner.PosX + Dir * BattleHelper.Random.Next(Range), Owner.PosY + BattleHelper.Random.Next(-band, band + 1));
        Land(new(end.X - Dir * P(0), end.Y), end, P(1), RawHit, Dir, bullet);
    }
}

public sealed class SkillBlizzard : StrikeSkill
{
    /// <summary>One enemy in its range, and it snows on all of them.</summary>
    protected override void OnFire()
    {
        if (FirstTarget is null || Units.GetLeader(Owner.Camp) is not { } leader) return;
        foreach (var enemy in Units.GetCurEnemies(Owner.Camp)) Units.DoUnitDeltaHp(leader, enemy, GetFinalHitDamage(enemy));
    }
}

public sealed class SkillLeaderExplosion : StrikeSkill
{
    protected override void OnStart()
    {
        if (BattleHelper.Happens(Owner.GetStatsInt(StatsType.DS))) ExtraEffectDuration = Cfg.Duration;
    }

    /// <summary>Neither luck nor defence changes it. It is a skill's hit all the same: the server pays only for kills in the log.</summary>
    protected override void OnFire()
    {
        var hit = RawHit with { IsFinal = true };
        foreach (var unit in Keep(GetTargets(SearchTargetType.AllEnemy))) Units.DoUnitDeltaHp(Owner, unit, hit);
    }

    protected override void OnCdOver()
    {
        base.OnCdOver();
        ExtraEffectDuration = 0;
    }
}

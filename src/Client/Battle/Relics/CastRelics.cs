namespace Halvost.Battle;

// What casts skills or throws things by itself.

/// <summary>Does something again and again, by the battle's clock.</summary>
public abstract class TimedRelic : Relic
{
    RepeatTimer timer = null!;

    /// <summary>Seconds.</summary>
    protected abstract double Period { get; }

    protected abstract void OnTime();

    public override void Enable(BattleServiceMgr serviceMgr, Unit owner, CfgRelic cfg, int level)
    {
        base.Enable(serviceMgr, owner, cfg, level);
        timer = new(0, Period);
    }

    protected void Restart() => timer.Reset();

    public override void Update(double deltaTime)
    {
        if (timer.Update(deltaTime)) OnTime();
    }
}

/// <summary>Only beside pets of a family.</summary>
[Relic(RelicType.Pottery)]
public sealed class RelicPottery : TimedRelic
{
    bool isOn;

    protected override double Period => G(0) / (double)BattleHelper.One;
    protected override void OnTime() => Cast(P(2));

    public override void Enable(BattleServiceMgr serviceMgr, Unit owner, CfgRelic cfg, int level)
    {
        base.Enable(serviceMgr, owner, cfg, level);
        isOn = HasPets;
        HearPets(() =>
        {
            if (!isOn) Restart();
            isOn = HasPets;
        });
    }

    public override void Update(double deltaTime)
    {
        if (isOn) base.Update(deltaTime);
    }
}

/// <summary>One of several skills.</summary>
[Relic(RelicType.AncientCoins)]
public sealed class RelicAncientCoins : TimedRelic
{
    protected override double Period => P(0) / (double)BattleHelper.One;
    protected override void OnTime() => Cast(P(BattleHelper.Random.Next(1, Cfg.Params.Count)));
}

/// <summary>One of the player's skills of a rarity, whether he uses it or not.</summary>
[Relic(RelicType.ArtOfWar)]
public sealed class RelicArtOfWar : TimedRelic
{
    protected override double Period => G(0) / (double)BattleHelper.One;

    protected override void OnTime()
    {
        var skills = TableMgr.Tables.TbSkill.DataList.FindAll(skill => (int)skill.Rarity == P(0) && DataMgr.Inst.IsSkillOwned(skill.Id));
        if (skills.Count > 0) Cast(skills[BattleHelper.Random.Next(skills.Count)].Id);
    }
}

/// <summary>With every skill that is cast, except after itself.</summary>
[Relic(RelicType.Topaz)]
public sealed class RelicTopaz : Relic
{
    public override void Enable(BattleServiceMgr serviceMgr, Unit owner, CfgRelic cfg, int level)
    {
        base.Enable(serviceMgr, owner, cfg, level);
        HearCasts(skill =>
        {
            if (skill.Cfg.Id != P(0)) Cast(P(0));
        });
    }
}

/// <summary>When a battle begins.</summary>
[Relic(RelicType.FriendshipNecklace)]
public sealed class RelicFriendshipNecklace : Relic
{
    public override void Enable(BattleServiceMgr serviceMgr, Unit owner, CfgRelic cfg, int level)
    {
        base.Enable(serviceMgr, owner, cfg, level);
        Hear<StageStartEvent>(_ => Cast(P(0)));
    }
}

/// <summary>After so many shots of a family of pets.</summary>
[Relic(RelicType.SparrowFigurine)]
public sealed class RelicSparrowFigurine : Relic
{
    int shootCounter;

    public override void Enable(BattleServiceMgr serviceMgr, Unit owner, CfgRelic cfg, int level)
    {
        base.Enable(serviceMgr, owner, cfg, level);
        HearShots(unit =>
        {
            if (unit is not Pet pet || P(0) != 0 && !IsOf(pet, P(0)) || ++shootCounter < P(1)) return;
            shootCounter = 0;
            Cast(P(BattleHelper.Random.Next(2, Cfg.Params.Count)));
        });
    }
}

/// <summary>With every skill that is cast, each pet of a family throws something.</summary>
[Relic(RelicType.CatFigurine)]
public sealed class RelicCatFigurine : Relic
{
    public override void Enable(BattleServiceMgr serviceMgr, Unit owner, CfgRelic cfg, int level)
    {
        base.Enable(serviceMgr, owner, cfg, level);
        HearCasts(_ => Volley.Throw(ServiceMgr, Owner.Camp, Pets(P(0)), TableMgr.Tables.TbBullet.Get(P(1)), G(0), cfg.Id));
    }
}

/// <summary>Pets that throw at once, each with a part of what all pets can do together.</summary>
static class Volley
{
    public static void Throw(BattleServiceMgr serviceMgr, BattleCamp camp, List<Pet> pets, CfgBullet bullet, long ratio, int relic)
    {
        var damage = -serviceMgr.GetService<IBattleUnitHelper>().GetTotalPetAtk(camp) * ratio / BattleHelper.One;
        var hit = new DeltaHpInfo(damage.IsZero ? -1 : damage, DeltaHpType.Relic, relic);
        foreach (var pet in pets)
        {
            var (style, dir) = (pet.CfgUnitStyle, pet.Dir);
            var start = new BattlePoint(style.ShootPos.X * style.Scale * dir + pet.PosX, pet.PosY);
            var height = (int)(style.ShootPos.Y * style.Scale);
            var bullets = serviceMgr.GetService<IBattleBulletHelper>();
            if (pet.GetTarget() is { } target) bullets.CreateBullet(pet, bullet, start, height, target, hit, dir);
            else bullets.CreateBullet(pet, bullet, start, height, new BattlePoint(start.X + dir * pet.GetStatsInt(StatsType.AR), 0), hit, SearchTargetType.AllEnemy, dir);
        }
    }
}

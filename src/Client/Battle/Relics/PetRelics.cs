namespace Halvost.Battle;

// What changes the pets.

/// <summary>Strengthens some of its owner's pets for a time.</summary>
public abstract class PetRelic : SwitchRelic
{
    readonly List<Pet> enablePets = [];

    /// <summary>0 for all.</summary>
    protected abstract int Tag { get; }

    protected abstract void Strengthen(Pet pet);
    protected abstract void Weaken(Pet pet);

    protected override void SwitchOn()
    {
        enablePets.AddRange(Pets(Tag));
        enablePets.ForEach(Strengthen);
    }

    protected override void SwitchOff()
    {
        enablePets.ForEach(Weaken);
        enablePets.Clear();
    }
}

/// <summary>Always, whichever pets there are.</summary>
public abstract class FigurineRelic : PetRelic
{
    public override void Enable(BattleServiceMgr serviceMgr, Unit owner, CfgRelic cfg, int level)
    {
        base.Enable(serviceMgr, owner, cfg, level);
        HearPets(Renew);
        SwitchEffect(true);
    }
}

[Relic(RelicType.SlimeFigurine)]
public sealed class RelicSlimeFigurine : FigurineRelic
{
    protected override int Tag => 0;
    protected override void Strengthen(Pet pet) => pet.ChangeStatsDeltaPercent(StatsType.ATK, G(0));
    protected override void Weaken(Pet pet) => pet.ChangeStatsDeltaPercent(StatsType.ATK, -G(0));
}

[Relic(RelicType.SnailFigurine)]
public sealed class RelicSnailFigurine : FigurineRelic
{
    protected override int Tag => P(0);
    protected override void Strengthen(Pet pet) => pet.ChangeStatsDeltaValue(StatsType.ASPD, G(0));
    protected override void Weaken(Pet pet) => pet.ChangeStatsDeltaValue(StatsType.ASPD, -G(0));
}

/// <summary>Makes them larger too.</summary>
[Relic(RelicType.ChickenCushion)]
public sealed class RelicChickenCushion : FigurineRelic
{
    protected override int Tag => P(0);

    float Size => P(1) / (float)BattleHelper.One;

    protected override void Strengthen(Pet pet)
    {
        pet.ChangeStatsDeltaValue((StatsType)P(2), G(0));
        pet.View?.ExtraScale *= Size;
    }

    protected override void Weaken(Pet pet)
    {
        pet.ChangeStatsDeltaValue((StatsType)P(2), -G(0));
        pet.View?.ExtraScale /= Size;
    }
}

/// <summary>While one skill works.</summary>
[Relic(RelicType.Ruby)]
public sealed class RelicRuby : PetRelic
{
    protected override int Tag => 0;

    public override void Enable(BattleServiceMgr serviceMgr, Unit owner, CfgRelic cfg, int level)
    {
        base.Enable(serviceMgr, owner, cfg, level);
        HearCasts(skill =>
        {
            if (skill.Cfg.Id == P(0)) Renew();
        });
        Hear<BattleSkillDurationOver>(e =>
        {
            if (e.Skill.Owner.Camp == Owner.Camp && e.Skill.Cfg.Id == P(0)) SwitchEffect(false);
        });
    }

    protected override void Strengthen(Pet pet) => pet.ChangeStatsDeltaPercent(StatsType.ASPD, G(0));
    protected override void Weaken(Pet pet) => pet.ChangeStatsDeltaPercent(StatsType.ASPD, -G(0));
}

namespace Halvost.Battle;

// What changes the skills in the slots, or their cooling.

/// <summary>Tunes some of the skills, also those that are put into a slot later.</summary>
public abstract class TuningRelic : Relic
{
    public override void Enable(BattleServiceMgr serviceMgr, Unit owner, CfgRelic cfg, int level)
    {
        base.Enable(serviceMgr, owner, cfg, level);
        Hear<BattleSetSkillOver>(e =>
        {
            if (e.Skill.Owner.Camp == Owner.Camp && IsMeant(e.Skill)) Tune(e.Skill, 1);
        });
        TuneAll(1);
    }

    public override void Disable()
    {
        base.Disable();
        TuneAll(-1);
    }

    void TuneAll(int sign)
    {
        foreach (var skill in Skills)
            if (skill is not null && IsMeant(skill)) Tune(skill, sign);
    }

    protected virtual bool IsMeant(Skill skill) => skill.Cfg.Id == P(0);

    /// <param name="sign">1, or -1 to take it back.</param>
    protected abstract void Tune(Skill skill, int sign);
}

/// <summary>Another variant of the skill, which lasts longer.</summary>
[Relic(RelicType.MessageInABottle)]
public sealed class RelicMsgInBottle : TuningRelic
{
    protected override void Tune(Skill skill, int sign)
    {
        skill.EffectType = sign > 0 ? P(1) : skill.Cfg.EffectType;
        skill.ExtraEffectDuration += sign * G(0) / (double)BattleHelper.One;
    }
}

/// <summary>More firings.</summary>
[Relic(RelicType.Opal)]
public sealed class RelicOpal : TuningRelic
{
    protected override void Tune(Skill skill, int sign) => skill.ExtraEffectDuration += sign * (G(0) / BattleHelper.One) / (double)skill.Cfg.EffectSpeed;
}

/// <summary>More firings, each of which does more.</summary>
[Relic(RelicType.PileOfCoins)]
public sealed class RelicPileOfCoins : TuningRelic
{
    protected override void Tune(Skill skill, int sign)
    {
        skill.ExtraEffectValue += sign * G(0);
        skill.ExtraEffectDuration += sign * G(1) / (double)skill.Cfg.EffectSpeed;
    }
}

/// <summary>More firings at every level.</summary>
[Relic(RelicType.RubyNecklace)]
public sealed class RelicRubyNecklace : TuningRelic
{
    protected override void Tune(Skill skill, int sign) => skill.ExtraEffectDuration += sign * P(1) / (double)skill.Cfg.EffectSpeed;
}

/// <summary>Several skills do more and last longer. Its numbers are pairs: how much more, and the skill.</summary>
[Relic(RelicType.PearlNecklace)]
public sealed class RelicPearlNecklace : TuningRelic
{
    protected override bool IsMeant(Skill skill) => Cfg.Params.IndexOf(skill.Cfg.Id, 1) > 0;

    protected override void Tune(Skill skill, int sign)
    {
        for (var i = 1; i < Cfg.Params.Count; i++)
        {
            if (P(i) != skill.Cfg.Id) continue;
            skill.ExtraEffectValue += sign * P(i - 1);
            skill.ExtraEffectDuration += sign * G(0) / (double)BattleHelper.One;
        }
    }
}

/// <summary>Each shot of its side lets all skills cool sooner.</summary>
[Relic(RelicType.RegalPillow)]
public sealed class RelicRegalPillow : Relic
{
    public override void Enable(BattleServiceMgr serviceMgr, Unit owner, CfgRelic cfg, int level)
    {
        base.Enable(serviceMgr, owner, cfg, level);
        HearShots(_ =>
        {
            foreach (var skill in Skills) skill?.CutCd(P(0) / (double)BattleHelper.One);
        });
    }
}

/// <summary>Who is badly hurt has all his skills ready again; once for each wave.</summary>
[Relic(RelicType.Onyx)]
public sealed class RelicOnyx : Relic
{
    bool invoked;

    public override void Enable(BattleServiceMgr serviceMgr, Unit owner, CfgRelic cfg, int level)
    {
        base.Enable(serviceMgr, owner, cfg, level);
        HearWounds(OnWound);
        // Only the skills of the main battle can be made ready.
        if (BattleType != BattleType.MainLine) return;
        HearAny<StageStartEvent>(_ => invoked = false);
        HearAny<StageWaveClearEvent>(e =>
        {
            if (e.StageType != StageType.Trait) invoked = false;
        });
    }

    void OnWound()
    {
        if (invoked || Owner.CurHp > Owner.GetStats(StatsType.HP) * P(0) / BattleHelper.One) return;
        invoked = true;
        for (var slot = 0; slot < BattleSkillMgrData.SkillSlots; slot++) ResetSkillCdEvent.SendEventMessage(Owner.Camp, slot);
    }
}

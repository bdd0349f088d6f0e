namespace Halvost.Battle;

// What families of skills and pets lend for one fight.

/// <summary>Some skills let another one cool sooner.</summary>
[Relic(RelicType.StrategyThunder4)]
public sealed class RelicStrategyThunder4 : Relic
{
    // Its row counts in thousandths.
    const double second = 1000;

    public override void Enable(BattleServiceMgr serviceMgr, Unit owner, CfgRelic cfg, int level)
    {
        base.Enable(serviceMgr, owner, cfg, level);
        HearCasts(cast =>
        {
            for (var i = 1; i < Cfg.Params.Count; i++)
                if (P(i) == cast.Cfg.Id)
                    foreach (var skill in Skills)
                        if (skill?.Cfg.Id == P(0)) skill.CutCd(G(0) / second);
        });
    }
}

/// <summary>Shots of pets may heal their leader.</summary>
[Relic(RelicType.StrategyDryad3)]
public sealed class StrategyDryad3 : Relic
{
    public override void Enable(BattleServiceMgr serviceMgr, Unit owner, CfgRelic cfg, int level)
    {
        base.Enable(serviceMgr, owner, cfg, level);
        HearShots(unit =>
        {
            if (unit is Pet && BattleHelper.Happens(P(0)))
                Units.DoUnitDeltaHp(unit, Owner, new(Owner.GetStats(StatsType.HP) * G(0) / BattleHelper.One, DeltaHpType.Relic, IsFinal: true));
        });
    }
}

/// <summary>Wounds make the leader stronger, up to a limit. He stays so.</summary>
[Relic(RelicType.StrategyDryad4)]
public sealed class RelicStrategyDryad4 : Relic
{
    long totalAdd;

    bool IsAddMax => totalAdd >= P(0);

    public override void Enable(BattleServiceMgr serviceMgr, Unit owner, CfgRelic cfg, int level)
    {
        base.Enable(serviceMgr, owner, cfg, level);
        HearWounds(() =>
        {
            if (IsAddMax) return;
            Owner.ChangeStatsDeltaValue((StatsType)P(1), G(0));
            totalAdd += G(0);
        });
        if (BattleType != BattleType.MainLine) return;
        HearAny<StageStartEvent>(_ => totalAdd = 0);
        HearAny<StagePassedEvent>(_ => totalAdd = 0);
    }
}

/// <summary>The leader's shots may call something up.</summary>
[Relic(RelicType.StrategyDragon4)]
public sealed class RelicStrategyDragon4 : Relic
{
    public override void Enable(BattleServiceMgr serviceMgr, Unit owner, CfgRelic cfg, int level)
    {
        base.Enable(serviceMgr, owner, cfg, level);
        HearShots(unit =>
        {
            if (unit == Owner && BattleHelper.Happens(BattleHelper.ToInt(G(0)))) Cast(P(0));
        });
    }
}

/// <summary>Now and then the pets of a family throw something together.</summary>
[Relic(RelicType.StrategyWolf3)]
public sealed class RelicStrategyWolf3 : TimedRelic
{
    // Its row counts in thousandths.
    protected override double Period => P(2) / 1000.0;

    protected override void OnTime() => Volley.Throw(ServiceMgr, Owner.Camp, Pets(P(0)), TableMgr.Tables.TbBullet.Get(P(1)), G(0), Cfg.Id);
}

namespace Halvost.Battle;

// What changes the leader himself.

/// <summary>A part more of one of his stats.</summary>
public abstract class StatRelic : SwitchRelic
{
    protected abstract StatsType Stat { get; }

    public override void Enable(BattleServiceMgr serviceMgr, Unit owner, CfgRelic cfg, int level)
    {
        base.Enable(serviceMgr, owner, cfg, level);
        SwitchEffect(true);
    }

    protected override void SwitchOn() => Owner.ChangeStatsDeltaPercent(Stat, G(0));
    protected override void SwitchOff() => Owner.ChangeStatsDeltaPercent(Stat, -G(0));
}

[Relic(RelicType.SlimeMask)]
public class RelicSlimeMask : StatRelic
{
    protected override StatsType Stat => (StatsType)P(0);
}

[Relic(RelicType.KitsuneMask)]
public sealed class RelicKitsuneMask : RelicSlimeMask;

[Relic(RelicType.TomeOfDisorder)]
public sealed class RelicTomeOfDisorder : StatRelic
{
    protected override StatsType Stat => StatsType.ATK;
}

/// <summary>Makes him larger too.</summary>
[Relic(RelicType.SacredNecklace)]
public sealed class RelicSacredNecklace : StatRelic
{
    protected override StatsType Stat => StatsType.HP;

    float Size => P(0) / (float)BattleHelper.One;

    protected override void SwitchOn()
    {
        Owner.View?.ExtraScale *= Size;
        base.SwitchOn();
    }

    protected override void SwitchOff()
    {
        Owner.View?.ExtraScale /= Size;
        base.SwitchOff();
    }
}

/// <summary>Only beside pets of a family.</summary>
[Relic(RelicType.BirdyMask)]
public sealed class RelicBirdyMask : SwitchRelic
{
    public override void Enable(BattleServiceMgr serviceMgr, Unit owner, CfgRelic cfg, int level)
    {
        base.Enable(serviceMgr, owner, cfg, level);
        HearPets(() => SwitchEffect(HasPets));
        SwitchEffect(HasPets);
    }

    protected override void SwitchOn() => Owner.ChangeStatsDeltaPercent((StatsType)P(2), G(0));
    protected override void SwitchOff() => Owner.ChangeStatsDeltaPercent((StatsType)P(2), -G(0));
}

/// <summary>Only after he has fought for so many seconds.</summary>
[Relic(RelicType.HotSeat)]
public sealed class RelicRelicHotSeat : SwitchRelic
{
    DurationTimer timer = null!;

    bool IsRatio => P(1) == 1;

    public override void Enable(BattleServiceMgr serviceMgr, Unit owner, CfgRelic cfg, int level)
    {
        base.Enable(serviceMgr, owner, cfg, level);
        timer = new(P(0));
        Hear<StageStartEvent>(_ =>
        {
            timer.Reset();
            SwitchEffect(false);
        });
    }

    public override void Update(double deltaTime)
    {
        if (timer.IsOver) return;
        timer.Update(deltaTime);
        if (timer.IsOver) SwitchEffect(true);
    }

    protected override void SwitchOn() => Change(G(0));
    protected override void SwitchOff() => Change(-G(0));

    void Change(long value)
    {
        if (IsRatio) Owner.ChangeStatsDeltaPercent((StatsType)P(2), value);
        else Owner.ChangeStatsDeltaValue((StatsType)P(2), value);
    }
}

/// <summary>Makes attack of another stat, and follows it.</summary>
public abstract class ConvertRelic : SwitchRelic
{
    public override void Enable(BattleServiceMgr serviceMgr, Unit owner, CfgRelic cfg, int level)
    {
        base.Enable(serviceMgr, owner, cfg, level);
        // The units of the main battle have their new stats by then. Other battles keep those that they began with.
        if (BattleType == BattleType.MainLine) HearAny<FightPowerChangeEvent>(_ => Renew());
        SwitchEffect(true);
    }
}

/// <summary>Of the critical chance beyond certainty.</summary>
[Relic(RelicType.BasicSensesOfScripture)]
public sealed class RelicBasicSensesOfScripture : ConvertRelic
{
    long addValue;

    protected override void SwitchOn()
    {
        addValue = Math.Max(0, (long)Owner.GetStats(StatsType.CHC) - BattleHelper.One);
        Owner.ChangeStatsDeltaPercent(StatsType.ATK, addValue);
    }

    protected override void SwitchOff() => Owner.ChangeStatsDeltaPercent(StatsType.ATK, -addValue);
}

/// <summary>A share of all his hit points; of those that a duel lends him, none.</summary>
[Relic(RelicType.TrainingManual)]
public sealed class RelicTrainingManual : ConvertRelic
{
    BigInteger addValue;

    protected override void SwitchOn()
    {
        addValue = Owner.GetStats(StatsType.HP) * G(0) / Units.LentHealth;
        Owner.ChangeStatsDeltaValue(StatsType.ATK, addValue);
    }

    protected override void SwitchOff() => Owner.ChangeStatsDeltaValue(StatsType.ATK, -addValue);
}

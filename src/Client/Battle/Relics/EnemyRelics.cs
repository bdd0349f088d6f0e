namespace Halvost.Battle;

// What changes the other side.

/// <summary>Changes a stat of all enemies, also of those who come later.</summary>
public abstract class EnemyRelic : SwitchRelic
{
    protected abstract StatsType Stat { get; }
    protected abstract long Change { get; }

    public override void Enable(BattleServiceMgr serviceMgr, Unit owner, CfgRelic cfg, int level)
    {
        base.Enable(serviceMgr, owner, cfg, level);
        HearEnemies(enemy =>
        {
            if (IsOn) enemy.ChangeStatsDeltaPercent(Stat, Change);
        });
    }

    protected override void SwitchOn() => ChangeAll(Change);
    protected override void SwitchOff() => ChangeAll(-Change);

    void ChangeAll(long change)
    {
        foreach (var enemy in Enemies) enemy.ChangeStatsDeltaPercent(Stat, change);
    }
}

/// <summary>Only beside pets of a family.</summary>
[Relic(RelicType.SlimeMucin)]
public sealed class RelicMucus : EnemyRelic
{
    protected override StatsType Stat => (StatsType)P(2);
    protected override long Change => G(0);

    public override void Enable(BattleServiceMgr serviceMgr, Unit owner, CfgRelic cfg, int level)
    {
        base.Enable(serviceMgr, owner, cfg, level);
        HearPets(() => SwitchEffect(HasPets));
        SwitchEffect(HasPets);
    }
}

[Relic(RelicType.FolksyMask)]
public sealed class RelicFolksyMask : EnemyRelic
{
    protected override StatsType Stat => (StatsType)P(0);
    protected override long Change => P(1);

    public override void Enable(BattleServiceMgr serviceMgr, Unit owner, CfgRelic cfg, int level)
    {
        base.Enable(serviceMgr, owner, cfg, level);
        SwitchEffect(true);
    }
}

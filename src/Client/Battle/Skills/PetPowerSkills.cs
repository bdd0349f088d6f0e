namespace Halvost.Battle;

/// <summary>Skills whose strength is that of the pets.</summary>
public abstract class PetPowerSkill : StrikeSkill
{
    protected BigInteger PetPower(Unit? target)
    {
        var power = Units.GetTotalPetAtk(Owner.Camp);
        return -(power.IsZero ? BigInteger.One : power) * (target is { IsBoss: true } ? 2 : 1);
    }

    public override BigInteger GetBaseDamage(Unit? target) => PetPower(target) * EffectValue / BattleHelper.One;
}

/// <summary>Four at a time.</summary>
public sealed class SkillHellSoldier : PetPowerSkill
{
    const int soldiers = 4;

    /// <summary>Fast pets make it stronger.</summary>
    public override BigInteger GetBaseDamage(Unit? target) =>
        PetPower(target) * (EffectValue + Owner.GetStats(StatsType.ASPDPet) / P(8) * P(9)) / BattleHelper.One;

    protected override void OnFire()
    {
        for (var i = 0; i < soldiers; i++)
        {
            var start = OwnerPos + new BattlePoint(Dir * P(2 * i), Dir * P(2 * i + 1));
            if (FirstTarget is { } target) Land(start, target.Pos, 0, Reserve(target), Dir);
            else Land(start, new(start.X + Dir * Range, start.Y), 0, RawHit, Dir);
        }
    }
}

/// <summary>The leader is a dragon for a while.</summary>
public sealed class SkillDragonBreath : PetPowerSkill
{
    /// <summary>Another skill comes with it.</summary>
    protected override void OnStart()
    {
        Replace(true);
        SkillInvokeEvent.SendById(Owner, P(0));
    }

    protected override void OnEffectFadeOver() => Replace(false);

    protected override void OnFire()
    {
        var hit = RawHit;
        foreach (var unit in Keep(GetTargets(SearchTargetType.AllEnemy))) Home(unit, unit.Pos, 0, hit);
    }
}

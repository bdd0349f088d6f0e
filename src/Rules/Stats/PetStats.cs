using Cfg.Pet;

namespace Halvost.Rules;

/// <summary>What a pet fights with: a share of its owner.</summary>
public static class PetStats
{
    const int One = 10000;

    /// <param name="owner">Final stats of the owner.</param>
    public static BigInteger Value(CfgPet pet, StatsType type, int level, Func<StatsType, BigInteger> owner) => type switch
    {
        StatsType.ATK => owner(StatsType.ATK) * pet.AttackValue.GetValue(level) / One * (One + owner(StatsType.ATKPet)) / One,
        StatsType.ASPD => Own(pet, type) * (One + owner(StatsType.ASPDPet)) / One,
        StatsType.AR or StatsType.HR => Own(pet, type),
        _ => owner(type),
    };

    /// <param name="of">Its values in a fight.</param>
    public static BigInteger FightPower(Func<StatsType, BigInteger> of) =>
        StatsModel.FightPower(of(StatsType.ATK), of(StatsType.HP), of(StatsType.ASPD), of(StatsType.CHC), of(StatsType.CHD), of(StatsType.DS), of(StatsType.TS));

    static BigInteger Own(CfgPet pet, StatsType type)
    {
        foreach (var stat in pet.Stats)
            if (stat.Type == type) return stat.Value;
        return 0;
    }
}

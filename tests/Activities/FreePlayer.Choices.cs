namespace Halvost.Tests.Activities;

// What he takes with him, as a trial advises.
sealed partial class FreePlayer
{
    PetTag family;

    /// <summary>Once a day: the hero who makes him strongest, then the family of pets.</summary>
    void Choose()
    {
        if (hasChosen) return;
        hasChosen = true;
        StrengthTrial.Made.Weigh(field);
        var heroes = All.TbLeader.DataList.Select(hero => hero.Id).Where(Own.IsLeaderOwned).ToList();
        // He doesn't leave for a little more whom he has raised.
        const double habit = 1.15;
        var own = Own.Data.LeaderId;
        if (heroes.Count > 1) Be(Strengths(heroes, Be, fights: 8).MaxBy(hero => hero.Strength * (hero.Choice == own ? habit : 1)).Choice);
        const int tried = 3;
        var families = Families.OrderByDescending(pets => pets.Sum(pet => pet.AttackValue.GetValue(Own.GetPetLevel(pet.Id)))).Take(tried).Select(pets => pets.Key).Append(PetTag.None).ToList();
        if (families.Count > 1) Lead(Strengths(families, Lead).MaxBy(pets => pets.Strength).Choice);
    }

    static IEnumerable<IGrouping<PetTag, Cfg.Pet.CfgPet>> Families => All.TbPet.DataList.Where(pet => Own.IsPetOwned(pet.Id)).GroupBy(pet => pet.Tag).Where(pets => pets.Count() > 1);

    void Be(int hero)
    {
        if (hero != Own.Data.LeaderId) Claim("hero tried", RoleService.Inst.RequestChangeUsingRole(hero));
    }

    void Lead(PetTag pets)
    {
        family = pets;
        Use(Own.Pets, PropsType.Pet, IsFamily);
    }

    bool IsFamily(int pet) => All.TbPet.Get(pet).Tag == family;

    List<(T Choice, double Strength)> Strengths<T>(IEnumerable<T> choices, Action<T> choose, int fights = 4) =>
        [.. choices.Select(one =>
        {
            choose(one);
            return (one, StrengthTrial.Made.Strength(field, fights));
        })];

    /// <summary>
    /// How strong he is with each family of pets, and with each relic of a class, all of them at one level. A relic that needs
    /// a family has it, the others have the best one. He keeps what he is given for it.
    /// </summary>
    public Dictionary<string, double> CompareAll()
    {
        const int fights = 12, relicLevel = 15;
        var relics = All.TbRelic.DataList.Where(relic => !relic.IsLent).ToList();
        foreach (var relic in relics) field.Hold(PropsType.Relic, relicLevel, relic.Id);
        StrengthTrial.Made.Weigh(field);
        var families = Strengths(Families.Select(pets => pets.Key).ToList(), Lead, fights);
        var (all, best) = (families.ToDictionary(one => $"{one.Choice}", one => one.Strength), families.MaxBy(one => one.Strength).Choice);
        Lead(best);
        foreach (var (hero, strength) in Strengths(All.TbLeader.DataList.Select(hero => hero.Id).Where(Own.IsLeaderOwned).ToList(), Be, fights)) all[$"Heroes: {All.TbLocalization.Get(All.TbLeader.Get(hero).Name).English}"] = strength;
        foreach (var places in relics.GroupBy(relic => relic.Class))
        {
            var used = Own.GetUsingRelicId((int)places.Key);
            foreach (var (relic, strength) in Strengths(places.ToList(), Take, fights)) all[$"{places.Key}: {relic.Type}"] = strength;
            if (used != 0) Own.SetUsingRelicId(used);
        }
        return all;

        void Take(Cfg.Relic.CfgRelic relic)
        {
            Lead(relic.Params.Select(number => (PetTag)number).FirstOrDefault(tag => families.Exists(pets => pets.Choice == tag), best));
            Own.SetUsingRelicId(relic.Id);
        }
    }
}

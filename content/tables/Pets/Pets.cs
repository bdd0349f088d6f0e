using Cfg.Pet;

namespace Halvost.Content.Tables;

/// <summary>The pets; how rare they are and how they look stands with their items.</summary>
sealed class Pets : ITableSource
{
    /// <param name="Speed">Attacks a second, in ten-thousandths. All hit for the same in the end.</param>
    /// <param name="Splash">Reach of a hit from where it touches its target, half a body before the middle.</param>
    internal sealed record Family(int First, PetTag Tag, int Speed, int Splash = 0);

    internal static readonly Family[] Families =
    [
        new(Ids.Pets.Slime, PetTag.Slime, 10_000),
        new(Ids.Pets.Dryad, PetTag.Dryad, 9000),
        new(Ids.Pets.Golem, PetTag.Golem, 5000, Splash: 110),
        new(Ids.Pets.Bird, PetTag.Chocobo, 15_000),
        new(Ids.Pets.Bat, PetTag.Bat, 12_000),
        new(Ids.Pets.Boar, PetTag.Boar, 8000),
        new(Ids.Pets.DragonEgg, PetTag.DragonEgg, 6000, Splash: 80),
        new(Ids.Pets.Wolf, PetTag.Wolf, 13_000),
        new(Ids.Pets.Dragon, PetTag.Dragon, 7000, Splash: 130),
        new(Ids.Pets.Ghost, PetTag.Ghost, 10_000),
        new(Ids.Pets.WingedHorse, PetTag.FlyHorse, 11_000),
        new(Ids.Pets.WheelBeast, PetTag.Bakebike, 16_000),
    ];

    public void AddTo(TableRows rows)
    {
        foreach (var item in rows.Of(CfgProps.TableFile).Cast<CfgProps>().Where(p => p.Type == PropsType.Pet))
        {
            var family = Families.Last(f => item.Index > f.First);
            int above = item.Rarity - RarityType.Common, owned = (int)(50 * Math.Pow(1.6, above));
            // A seventh of the hero's blows for the commonest, more than all of them for the rarest.
            var attack = (int)(700 * Math.Pow(1.216, above) * 10_000 / family.Speed);
            rows.Add(new CfgPet
            {
                Id = item.Index,
                Valid = true,
                Rarity = item.Rarity,
                Tag = family.Tag,
                TagNum = item.Rarity < RarityType.Legendary ? 1 : 2,
                OwnedEffect = new() { Base = owned, Delta = owned * 3 / 20 },
                AttackValue = new() { Base = attack, Delta = attack / 24 },
                Stats =
                [
                    new() { Type = StatsType.ASPD, Value = family.Speed },
                    new() { Type = StatsType.AR, Value = 330 },
                    new() { Type = StatsType.HR, Value = family.Splash },
                ],
                UnitStyleId = Ids.Styles.Pet(item.Index),
                Name = item.Name,
                IconPath = item.Icon,
            });
        }
    }
}

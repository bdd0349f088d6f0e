namespace Halvost.Content.Tables;

/// <summary>Figures of pets and of the people in the market.</summary>
sealed class Companions : ITableSource
{
    public void AddTo(TableRows rows)
    {
        Family(Ids.Pets.Slime, Figure.Blob("slime-pet", 95), 3);
        Family(Ids.Pets.Dryad, Figure.Blob("dryad", 95), 3);
        Family(Ids.Pets.Golem, Figure.Blob("golem", 76), 2);
        Family(Ids.Pets.Bird, Figure.Beast("bird"), 2);
        Family(Ids.Pets.Bat, Figure.Blob("bat-pet", 90), 2);
        Family(Ids.Pets.Boar, Figure.Beast("boar"), 2);
        Family(Ids.Pets.DragonEgg, Figure.Blob("egg", 90), 2);
        Family(Ids.Pets.Wolf, Figure.Beast("wolf"), 3);
        Family(Ids.Pets.Dragon, Figure.Beast("dragon-pet"), 3);
        Family(Ids.Pets.Ghost, Figure.Blob("ghost-pet", 90), 2);
        Family(Ids.Pets.WingedHorse, Figure.Beast("pegasus"), 2);
        Family(Ids.Pets.WheelBeast, Figure.Blob("wheel-beast", 95), 2);
        for (var number = 1; number <= 3; number++)
            rows.Add(Figure.Hero($"customer-{number}").Style(Ids.Styles.Customer(number), TextIds.EnemyName(110 + number), 0.8f) with { HpBarType = 2 });

        // The rarer one of a family is the larger.
        void Family(int family, Figure figure, int members)
        {
            var bullet = Pets.Families.First(f => f.First == family).Splash > 0 ? Ids.Bullets.PetSplash : Ids.Bullets.PetSpit;
            for (var number = 1; number <= members; number++)
            {
                var pet = family + number;
                rows.Add(figure.Style(Ids.Styles.Pet(pet), TextIds.NameOf(PropsType.Pet, pet), 0.4f + 0.12f * number) with { Bullet = bullet, HpBarType = 2 });
            }
        }
    }
}

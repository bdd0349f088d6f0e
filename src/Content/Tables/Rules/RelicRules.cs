/*
 * Checks that the relic table has one row for each type, that a relic's numbers suit what its type
 * reads, and that it can be had in just the way its row says. Check sends each relic through
 * CheckNumbers; one that is lent by a skill or pet family stops there, while the others go on to
 * their class, lock and shop rows. CheckClasses then looks at the classes themselves, including
 * the upgrade prices that CheckPrices compares with the shop.
 */
namespace Halvost.Content.Tables;

/// <summary>Relics: what each type reads from its row, and that it can be had.</summary>
sealed class RelicRules : TableRules
{
    /// <summary>In one row of the window of a class.</summary>
    const int MostInClass = 6;

    protected override void Check()
    {
        var relics = Tables.TbRelic.DataList;
        foreach (var type in Enum.GetValues<RelicType>())
            Expect(relics.Count(relic => relic.Type == type) == 1, "TbRelic", $"{type} must have one row");
        HashSet<int> lent = [.. Tables.TbSkillStrategy.DataList.SelectMany(family => family.Relic), .. Tables.TbPetStrategy.DataList.SelectMany(family => family.Relic)];
        foreach (var relic in relics)
        {
            CheckNumbers(relic);
            // Works both ways: a relic marked as lent must be in some family, and one in a family
            // must be marked as lent.
            Expect(relic.IsLent == lent.Contains(relic.Id), relic, relic.IsLent ? "nobody can own it, and no family lends it" : "a family lends it: its Class must be None");
            // What follows concerns owning and upgrading, which a lent relic has no part in.
            if (relic.IsLent) continue;
            Expect(relic.Cost > 0, relic, "would cost nothing");
            Expect(Tables.TbRelicClass.GetOrDefault(relic.Class)?.Ids.Contains(relic.Id) == true, relic, $"is missing in the Ids of {relic.Class}");
            CheckLock(relic, relic.LockCfg);
            CheckPrices(relic);
        }

        CheckClasses();
    }

    /// <summary>The first one is drawn or lies behind the lock, the others are bought one by one.</summary>
    void CheckPrices(CfgRelic relic)
    {
        // For relics SubPage is the level already reached, 0 for not owned yet. A lookup gives an
        // empty group for a level without rows, so rows[level] needs no test.
        var rows = Tables.TbShopItem.OfPage(ShopItemPage.Unlock).Where(row => row.ShopItems is [var goods, ..] && Tables.TbProps.GetOrDefault(goods.Id) is { Type: PropsType.Relic } item && item.Index == relic.Id).ToLookup(row => row.SubPage);
        for (var level = 0; level < Tables.TbRelicClass.GetOrDefault(relic.Class)?.MaxLevel; level++)
        {
            // With MaxLevel 3 and no lock, level 0 costs the relic's own Cost, level 1 the enhance
            // price of level 2, and level 2 that of level 3. Behind a lock the first one costs 0.
            // A missing enhance price is null, which equals no sum and so fails.
            var price = level == 0 ? relic.LockCfg.LockType == LockType.None ? relic.Cost : 0 : Tables.TbRelicEnhance.Get(relic.Class, level + 1)?.Cost;
            if (level == 0 && relic.LockCfg.LockType is LockType.Pay or LockType.Package) Expect(!rows[0].Any(), relic, "could be had without its pack");
            else Expect(rows[level].Count() == 1 && rows[level].Single().PropPrice.Sum(coin => (double)coin.Num) == (double?)price, relic, $"the page Unlock must have one row from level {level} on, for {price}");
        }
    }

    void CheckNumbers(CfgRelic relic)
    {
        var (letters, curves) = RelicNumbers.Of(relic.Type);
        var (count, needs) = (relic.Params.Count, letters.TrimEnd('*', '+').Length);
        // For two letters, no mark asks for exactly 2 Params, * for 2 or more, and + for whole
        // groups: 2, 4 or 6, but not 0 or 3.
        Expect(letters.EndsWith('*') ? count >= needs : letters.EndsWith('+') ? count > 0 && count % needs == 0 : count == needs,
            relic, $"{relic.Type} reads {needs}{(letters.Length > needs ? " or more" : "")} Params, there are {count}");
        foreach (var (letter, number) in RelicNumbers.Read(relic))
        {
            // A capital T accepts 0 in place of a tag, a small t does not. A letter that Fits does
            // not list accepts any number.
            var (fits, what) = Fits(letter, number);
            Expect(fits, relic, $"{number} in its Params is no {what}");
        }

        Expect(relic.GradeParams.Count >= curves.Length, relic, $"{relic.Type} reads {curves.Length} GradeParams, there are {relic.GradeParams.Count}");
        var figures = RelicNumbers.Figures(relic, 1).Length;
        // Placeholders count from 0: two figures need {1} as the last one, and no figures give -1,
        // a text without any.
        Expect(LastPlaceholder(relic.Desc) == figures - 1, relic, $"text {relic.Desc} must take {figures} figures");
    }

    (bool Fits, string What) Fits(char letter, int number) => letter switch
    {
        't' or 'T' => (number == 0 ? letter == 'T' : Tables.TbPetStrategy.GetOrDefault((PetTag)number) is not null, "tag of pets"),
        's' => (Tables.TbSkill.GetOrDefault(number) is not null, "skill"),
        'f' => (Tables.TbSkill.GetOrDefault(number) is { EffectSpeed: > 0 }, "skill that fires several times"),
        'b' => (Tables.TbBullet.GetOrDefault(number) is not null, "bullet"),
        'a' => (Tables.TbStats.GetOrDefault((StatsType)number) is not null, "stat"),
        'r' => (Tables.TbSkill.DataList.Exists(s => s.Valid && s.Rarity == (RarityType)number), "rarity of a skill"),
        'p' => (number > 0, "number above 0"),
        _ => (true, ""),
    };

    void CheckClasses()
    {
        foreach (var type in Enum.GetValues<RelicClass>())
            Expect(type == RelicClass.None || Tables.TbRelicClass.GetOrDefault(type) is not null, "TbRelicClass", $"{type} has no row");
        foreach (var type in Tables.TbRelicClass.DataList)
        {
            Expect(type.Ids.Count is > 0 and <= MostInClass, type, $"needs 1 to {MostInClass} relics");
            // Level 1 comes with the relic itself, so prices start at level 2.
            for (var level = 2; level <= type.MaxLevel; level++)
                Expect(Tables.TbRelicEnhance.Get(type.Class, level) is not null, type, $"TbRelicEnhance has no price for level {level}");
        }
    }
}

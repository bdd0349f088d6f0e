namespace Halvost.Content.Tables;

/// <summary>Relics: what each type reads from its row.</summary>
sealed class RelicRules : TableRules
{
    const int PerClass = 4;

    /// <summary>
    /// A letter for each entry of Params: t the tag of a pet, T or 0 for any, s a skill, f one that fires several times, b a
    /// bullet, a a stat, r a rarity, p a number above 0, v any number; the last repeats before a star. Then the number of
    /// curves, and how many figures the text takes.
    /// </summary>
    static (string Params, int Curves, int Figures) Of(RelicType type) => type switch
    {
        RelicType.SlimeMucin or RelicType.BirdyMask => ("tpa", 1, 1),
        RelicType.MessageInABottle => ("sv", 1, 1),
        RelicType.Pottery => ("tps", 1, 1),
        RelicType.AncientCoins => ("ps*", 0, 0),
        RelicType.Topaz or RelicType.FriendshipNecklace => ("s", 0, 0),
        RelicType.Ruby => ("s", 1, 1),
        RelicType.Onyx or RelicType.RegalPillow => ("p", 0, 0),
        RelicType.Opal => ("f", 1, 1),
        RelicType.SlimeFigurine or RelicType.TomeOfDisorder => ("", 1, 1),
        RelicType.SparrowFigurine => ("Tps*", 0, 0),
        RelicType.SnailFigurine => ("t", 1, 1),
        RelicType.CatFigurine => ("tb", 1, 1),
        RelicType.PileOfCoins => ("f", 2, 2),
        RelicType.HotSeat => ("pva", 1, 1),
        RelicType.ChickenCushion => ("tpa", 1, 1),
        RelicType.RubyNecklace => ("fp", 0, 0),
        RelicType.SacredNecklace => ("p", 1, 1),
        RelicType.PearlNecklace => ("vs", 1, 1),
        RelicType.SlimeMask or RelicType.KitsuneMask => ("a", 1, 1),
        RelicType.FolksyMask => ("av", 0, 0),
        RelicType.ArtOfWar => ("r", 1, 1),
        RelicType.StrategyThunder4 => ("ss*", 1, 0),
        RelicType.StrategyDryad3 => ("p", 1, 0),
        RelicType.StrategyDryad4 => ("pa", 1, 0),
        RelicType.StrategyDragon4 => ("s", 1, 0),
        RelicType.StrategyWolf3 => ("tbp", 1, 0),
        _ => ("", 0, 0),
    };

    protected override void Check()
    {
        var relics = Tables.TbRelic.DataList;
        foreach (var type in Enum.GetValues<RelicType>())
            Expect(relics.ElementAtOrDefault((int)type)?.Type == type, "TbRelic", $"row {(int)type + 1} must be {type}: players find them in this order");
        foreach (var relic in relics)
        {
            CheckNumbers(relic);
            // Those of strategies last for a fight.
            Expect(relic.IsLent == relic.Type >= RelicType.StrategyThunder4, relic, relic.IsLent ? "nobody can own it: it needs a Class" : "could be drawn: its Class must be None");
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
        var rows = Tables.TbShopItem.OfPage(ShopItemPage.Unlock).Where(row => row.ShopItems is [var goods, ..] && Tables.TbProps.GetOrDefault(goods.Id) is { Type: PropsType.Relic } item && item.Index == relic.Id).ToLookup(row => row.SubPage);
        for (var level = 0; level < Tables.TbRelicClass.GetOrDefault(relic.Class)?.MaxLevel; level++)
        {
            var price = level == 0 ? relic.LockCfg.LockType == LockType.None ? relic.Cost : 0 : Tables.TbRelicEnhance.Get(relic.Class, level + 1)?.Cost;
            if (level == 0 && relic.LockCfg.LockType is LockType.Pay or LockType.Package) Expect(!rows[0].Any(), relic, "could be had without its pack");
            else Expect(rows[level].Count() == 1 && rows[level].Single().PropPrice.Sum(coin => (double)coin.Num) == (double?)price, relic, $"the page Unlock must have one row from level {level} on, for {price}");
        }
    }

    void CheckNumbers(CfgRelic relic)
    {
        var (letters, curves, figures) = Of(relic.Type);
        var (numbers, open) = (relic.Params, letters.EndsWith('*'));
        var needs = letters.TrimEnd('*');
        Expect(open ? numbers.Count >= needs.Length : relic.Type == RelicType.PearlNecklace ? numbers.Count > 0 && numbers.Count % 2 == 0 : numbers.Count == needs.Length,
            relic, $"{relic.Type} reads {needs.Length}{(open ? " or more" : "")} Params, there are {numbers.Count}");
        for (var i = 0; i < numbers.Count && needs.Length > 0; i++)
        {
            var letter = relic.Type == RelicType.PearlNecklace ? needs[i % 2] : needs[Math.Min(i, needs.Length - 1)];
            var (fits, what) = Fits(letter, numbers[i]);
            Expect(fits, relic, $"Params[{i}] = {numbers[i]} is no {what}");
        }

        // The text asks for the first curve whether it has a figure or not.
        Expect(relic.GradeParams.Count >= Math.Max(1, curves), relic, $"{relic.Type} reads {Math.Max(1, curves)} GradeParams, there are {relic.GradeParams.Count}");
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
            Expect(type.Ids.Count == PerClass, type, $"needs {PerClass} relics");
            for (var level = 2; level <= type.MaxLevel; level++)
                Expect(Tables.TbRelicEnhance.Get(type.Class, level) is not null, type, $"TbRelicEnhance has no price for level {level}");
        }
    }
}

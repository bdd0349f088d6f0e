namespace Halvost.Rules;

/// <summary>What the numbers in a relic's row mean. The check, what is loaded for it and the figures in its text follow from it.</summary>
public static class RelicNumbers
{
    /// <summary>
    /// A letter for each entry of Params: t the tag of a pet, T or 0 for any, s a skill, f one that fires several times, b a
    /// bullet, a a stat, r a rarity, p a number above 0, v any number. A star repeats the last, a plus all of them.
    /// Then one for each entry of GradeParams, as its text shows it: % a share, s seconds or times, 2 the same with two
    /// decimals, n the number itself, - not at all.
    /// </summary>
    public static (string Params, string Curves) Of(RelicType type) => type switch
    {
        RelicType.SlimeMucin or RelicType.BirdyMask => ("tpa", "%"),
        RelicType.MessageInABottle => ("sv", "s"),
        RelicType.Pottery => ("tps", "s"),
        RelicType.AncientCoins => ("ps*", ""),
        RelicType.Topaz or RelicType.FriendshipNecklace => ("s", ""),
        RelicType.Ruby => ("s", "%"),
        RelicType.Onyx or RelicType.RegalPillow => ("p", ""),
        RelicType.Opal => ("f", "s"),
        RelicType.SlimeFigurine or RelicType.TomeOfDisorder or RelicType.TrainingManual => ("", "%"),
        RelicType.SparrowFigurine => ("Tps*", ""),
        RelicType.SnailFigurine => ("t", "s"),
        RelicType.CatFigurine => ("tb", "%"),
        RelicType.PileOfCoins => ("f", "%n"),
        RelicType.HotSeat => ("pva", "2"),
        RelicType.ChickenCushion => ("tpa", "2"),
        RelicType.RubyNecklace => ("fp", ""),
        RelicType.SacredNecklace => ("p", "%"),
        RelicType.PearlNecklace => ("vs+", "2"),
        RelicType.SlimeMask or RelicType.KitsuneMask => ("a", "%"),
        RelicType.FolksyMask => ("av", ""),
        RelicType.BasicSensesOfScripture => ("", ""),
        RelicType.ArtOfWar => ("r", "s"),
        RelicType.StrategyThunder4 => ("ss*", "-"),
        RelicType.StrategyDryad3 => ("p", "-"),
        RelicType.StrategyDryad4 => ("pa", "-"),
        RelicType.StrategyDragon4 => ("s", "-"),
        RelicType.StrategyWolf3 => ("tbp", "-"),
    };

    /// <summary>The entries of Params, each with its letter.</summary>
    public static IEnumerable<(char Letter, int Number)> Read(CfgRelic relic)
    {
        var letters = Of(relic.Type).Params;
        var known = letters.TrimEnd('*', '+');
        return relic.Params.Take(known == letters ? known.Length : known.Length == 0 ? 0 : int.MaxValue)
            .Select((number, i) => (known[letters.EndsWith('+') ? i % known.Length : Math.Min(i, known.Length - 1)], number));
    }

    /// <summary>The figures in its text at a level; none for what is the same at every level.</summary>
    public static string[] Figures(CfgRelic relic, int level) =>
        [.. Of(relic.Type).Curves.Zip(relic.GradeParams, (letter, curve) => Figure(letter, curve.GetValue(level))).OfType<string>()];

    static string? Figure(char letter, long value)
    {
        const double hundredth = 100, one = 10_000;
        return letter switch
        {
            '%' => Text(Math.Abs(value) / hundredth, "0.##") + "%",
            's' => Text(value / one, "0.####"),
            '2' => Text(value / one, "0.00"),
            'n' => Text(value, "0"),
            _ => null,
        };

        static string Text(double number, string format) => number.ToString(format, CultureInfo.InvariantCulture);
    }
}

namespace Halvost.Content;

/// <summary>
/// The pieces of the merge board: four kinds, 35 levels. Every five levels bring a new silhouette, every level new
/// materials and one more ornament, so that the next piece always looks better than the last.
/// </summary>
public static partial class EquipmentArt
{
    public const int Levels = 35;

    /// <param name="Main">Blade, face of a shield, band of a ring, pendant.</param>
    /// <param name="Trim">Guard, rim, setting.</param>
    /// <param name="Hold">Grip, cord.</param>
    readonly record struct Look(string Main, string Trim, string Jewel, string Hold);

    // Each row of five lies on one rarity colour of the board and keeps away from it.
    static readonly Look[] looks =
    [
        // Wood, stone, copper, old bronze, iron.
        new("wood", "timber", "stone", "rope"), new("stone", "dark", "bone", "rope"), new("orange", "wood", "bone", "wood"),
        new("teal", "bronze", "topaz", "wood"), new("metal", "dark", "ruby", "red"),
        new("metal", "bronze", "ruby", "wood"), new("steel", "gold", "topaz", "wood"), new("sapphire", "metal", "gem", "dark"),
        new("coral", "gold", "sapphire", "dark"), new("moon", "gold", "ruby", "night"),
        new("bronze", "metal", "ruby", "wood"), new("coral", "gold", "jade", "wood"), new("pearl", "gold", "ruby", "dark"),
        new("topaz", "moon", "amethyst", "dark"), new("flame", "sun", "moon", "red"),
        new("metal", "gold", "gem", "dark"), new("jade", "sun", "topaz", "dark"), new("gem", "gold", "moon", "night"),
        new("sun", "moon", "gem", "night"), new("moon", "sun", "jade", "gem"),
        new("steel", "moon", "gem", "night"), new("sapphire", "metal", "sun", "night"), new("amethyst", "moon", "jade", "void"),
        new("aqua", "moon", "ruby", "night"), new("void", "sun", "gem", "amethyst"),
        new("ruby", "gold", "moon", "dark"), new("amethyst", "sun", "topaz", "dark"), new("sun", "moon", "ruby", "red"),
        new("void", "gold", "ruby", "red"), new("flame", "moon", "sapphire", "void"),
        new("metal", "gold", "sapphire", "night"), new("gem", "moon", "topaz", "night"), new("sun", "moon", "amethyst", "void"),
        new("obsidian", "sun", "flame", "void"), new("moon", "sun", "gem", "amethyst"),
    ];

    public static IEnumerable<ArtPicture> All()
    {
        foreach (var (kind, draw) in (IEnumerable<(string, Action<ArtPen, int, int, Look>)>)
            [("Weapon", Weapon), ("Shield", Shield), ("Necklace", Necklace), ("Ring", Ring)])
            for (var level = kind == "Weapon" ? 0 : 1; level <= Levels; level++)
                yield return Icon(kind, level, draw);

        foreach (var picture in Magic()) yield return picture;

        // What the leader holds: the same pieces upright, standing on the hand.
        for (var level = 0; level <= Levels; level++)
        {
            var (shape, step) = Place(level);
            var pen = new ArtPen();
            Weapon(pen.Push("translate(48 66)"), shape, step, looks[Math.Max(0, level - 1)]);
            yield return new($"held/weapon-{level}", nameof(EquipmentArt), pen.Pop().Svg(96, 124, "data-pivot=\"0.5 0.22\""));
            if (level == 0) continue;
            pen = new ArtPen();
            Shield(pen.Push("translate(56 56)"), shape, step, looks[level - 1]);
            yield return new($"held/shield-{level}", nameof(EquipmentArt), pen.Pop().Svg(112, 112));
        }
    }

    // Magic gear: the grandest form of each silhouette, in front of its own light.
    static readonly (int Weapon, int Shield, Look Look, string Aura)[] magic =
    [
        (1, 1, new("gem", "moon", "sun", "night"), "#8df0ff"), (2, 2, new("flame", "gold", "sun", "red"), "#ffb15e"),
        (3, 3, new("jade", "gold", "topaz", "wood"), "#b6f59a"), (4, 4, new("topaz", "moon", "sapphire", "night"), "#fff0a0"),
        (5, 5, new("amethyst", "moon", "gem", "void"), "#e0b8ff"), (6, 6, new("moon", "sun", "ruby", "red"), "#ffffff"),
        (2, 4, new("aqua", "pearl", "rose", "teal"), "#a8fff0"), (3, 5, new("ruby", "dark", "flame", "obsidian"), "#ff9aa8"),
        (5, 2, new("sun", "violet", "amethyst", "void"), "#ffe9a8"), (6, 6, new("void", "gold", "aqua", "obsidian"), "#b9a0ff"),
    ];

    static IEnumerable<ArtPicture> Magic()
    {
        for (var i = 0; i < magic.Length; i++)
        {
            var (weapon, shield, look, aura) = magic[i];
            foreach (var (kind, shape, draw) in (IEnumerable<(string, int, Action<ArtPen, int, int, Look>)>)[("Weapon", weapon, Weapon), ("Shield", shield, Shield)])
            {
                var name = $"gear/{kind.ToLowerInvariant()}-{i}";
                var turned = kind == "Weapon" ? 45 : 0;
                var icon = new ArtPen { Turned = turned };
                icon.Flat(ArtPen.Star(50, 50, 49, 0.78f, 12), aura, 0.4f).Flat(ArtPen.Star(50, 50, 38, 0.8f, 12), aura, 0.5f);
                draw(icon.Push(Stand(kind, shape) + " scale(0.94)"), shape, 3, look);
                yield return new(name, nameof(EquipmentArt), icon.Pop().Spark(18, 22, 8).Spark(82, 78, 7).Svg(100, 100));
                // Upright and larger for the battle, with the glowing edge as a picture of its own.
                foreach (var edge in (bool[])[false, true])
                {
                    var pen = new ArtPen { Edge = edge };
                    draw(pen.Push("translate(64 76) scale(1.05)"), shape, 3, look);
                    yield return new(name + (edge ? "-edge" : "-large"), nameof(EquipmentArt), pen.Pop().Svg(128, 144));
                }
            }
        }
    }

    /// <summary>Silhouette and ornament step. Weapon 0 is what one holds before the first chest: a stick.</summary>
    static (int Shape, int Step) Place(int level) => level == 0 ? (-1, 0) : ((level - 1) / 5, (level - 1) % 5);

    /// <summary>Brings every silhouette into the middle of its box and up to four fifths of it.</summary>
    static string Stand(string kind, int shape) => (kind, shape) switch
    {
        ("Weapon", 2) => "translate(42 53) rotate(42) scale(0.9)",
        ("Weapon", 3) => "translate(42 58) rotate(45) scale(0.86)",
        ("Weapon", 6) => "translate(48 52) rotate(45) scale(0.96)",
        ("Weapon", _) => "translate(47 53) rotate(45) scale(0.97)",
        ("Ring", _) => "translate(50 48) scale(0.92)",
        _ => "translate(50 50) scale(0.96)",
    };

    static ArtPicture Icon(string kind, int level, Action<ArtPen, int, int, Look> draw)
    {
        var (shape, step) = Place(level);
        var weapon = kind == "Weapon";
        var pen = new ArtPen { Turned = weapon ? 45 : 0 };
        draw(pen.Push(Stand(kind, shape)), shape, step, looks[Math.Max(0, level - 1)]);
        pen.Pop();
        if (step >= 3) pen.Spark(weapon ? 22 : 18, weapon ? 26 : 20, 8);
        if (step >= 4) pen.Spark(weapon ? 80 : 84, weapon ? 72 : 76, 9).Spark(weapon ? 34 : 86, weapon ? 12 : 22, 5);
        return new($"equipment/{kind.ToLowerInvariant()}-{level}", nameof(EquipmentArt), pen.Svg(100, 100));
    }
}

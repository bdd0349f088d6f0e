namespace Halvost.Game;

/// <summary>Figures in all their skins and in what they do.</summary>
static class FigureGallery
{
    static readonly Color sky = Color.Parse("#a9dcf7"), meadow = Color.Parse("#9fd48a");

    static FigureGraphic Stand(Node sheet, string figure, string skin, Vector2 at, float size, string animation = "idle")
    {
        var node = new Node(skin, sheet) { AnchoredPosition = at };
        var graphic = node.Add(new FigureGraphic { FigureScale = new(size) });
        graphic.Load(figure, skin, () =>
        {
            if (animation != "idle") graphic.SetAnimation(0, animation, animation is not "die");
        });
        return graphic;
    }

    static void Fill(Node sheet, Color color) => new Node("back", sheet).Add(new SpecimenPicture { Color = color }).Node.Stretch();

    static void Skins(GalleryStage stage, string figure, float size, params string[] skins)
    {
        Fill(stage.Sheet, sky);
        var across = (int)(720 / (190 * size));
        for (var i = 0; i < skins.Length; i++)
            Stand(stage.Sheet, figure, skins[i], new((i % across + 0.5f) * 720 / across - 360, 430 - i / across * 210 * size), size);
    }

    [GalleryEntry("figures-hero")]
    static void Heroes(GalleryStage stage) => Skins(stage, "hero", 0.93f, "knight", "archer", "mage", "rogue", "knight-royal", "archer-dusk", "mage-frost", "rogue-night",
        "warden", "warden-gold", "corsair", "corsair-blood",
        "goblin", "imp", "skeleton", "orc", "demon", "bone-king", "merchant", "customer-1", "customer-2", "customer-3", "customer-4", "thief");

    [GalleryEntry("figures-blob")]
    static void Blobs(GalleryStage stage) => Skins(stage, "blob", 0.93f, "slime", "slime-violet", "slime-fire", "slime-ice", "mushroom", "mushroom-blue", "ghost", "bat",
        "cactus", "golem-lava", "slime-king", "pumpkin-king", "titan", "slime-pet", "ghost-pet", "bat-pet", "dryad", "egg", "golem", "wheel-beast");

    [GalleryEntry("figures-beast")]
    static void Beasts(GalleryStage stage) => Skins(stage, "beast", 0.93f, "cat", "fox", "wolf", "boar", "dragon-pet", "pegasus", "bird", "wolf-wild", "boar-wild", "dragon");

    [GalleryEntry("figures-chest")]
    static void Chests(GalleryStage stage)
    {
        Skins(stage, "chest", 0.9f, "1", "2", "3", "4", "5", "6", "7");
        string[] looks = ["Weapon", "Shield", "Necklace", "Ring"];
        for (var i = 0; i < 4; i++) Stand(stage.Sheet, "chest", $"{i + 1}", new(-270 + i * 180, -160), 1.2f).SetLook("logo", looks[i]);
        for (var i = 0; i < 6; i++)
        {
            var chest = Stand(stage.Sheet, "chest", "5", new(-300 + i * 118, -420), 1);
            var entry = chest.SetAnimation(0, "open")!;
            (entry.TrackTime, entry.Mix, chest.TimeScale) = (entry.Duration * (i + 0.5) / 6, 0, 0);
        }
    }

    /// <summary>Every animation at six moments, from left to right.</summary>
    static void Moments(GalleryStage stage, string figure, string skin, float size, params string[] names)
    {
        Fill(stage.Sheet, meadow);
        if (names.Length == 0) names = ["idle", "run", "skill", "hit", "die", "appear", "sleep", "trans"];
        for (var row = 0; row < names.Length; row++)
            for (var i = 0; i < 6; i++)
            {
                var graphic = Stand(stage.Sheet, figure, skin, new(-300 + i * 118, 490 - row * 150), size, names[row]);
                graphic.TimeScale = 0;
                if (graphic.Current(0) is { } entry) (entry.TrackTime, entry.Mix) = (entry.Duration * i / 6, 0);
            }
    }

    [GalleryEntry("figures-hero-moves")]
    static void HeroMoves(GalleryStage stage) => Moments(stage, "hero", "knight", 0.72f);

    [GalleryEntry("figures-miner")]
    static void Miner(GalleryStage stage)
    {
        Moments(stage, "hero", "miner", 0.72f, "idle", "run", "dig", "throw", "ride");
        string[] moves = ["idle", "jeep", "jeep_1"];
        for (var i = 0; i < 3; i++)
        {
            var machine = Stand(stage.Sheet, "digger", "digger", new(-240 + i * 240, -360), 0.42f, moves[i]);
            machine.TimeScale = 0;
            if (machine.Current(0) is { } entry) (entry.TrackTime, entry.Mix) = (entry.Duration * 0.7, 0);
        }
    }

    [GalleryEntry("figures-blob-moves")]
    static void BlobMoves(GalleryStage stage) => Moments(stage, "blob", "slime", 0.85f);

    [GalleryEntry("figures-beast-moves")]
    static void BeastMoves(GalleryStage stage) => Moments(stage, "beast", "fox", 0.75f);
}

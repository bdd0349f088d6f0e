namespace Halvost.Content.Tables;

/// <summary>Places to fight in. Later visits come at other times of the day.</summary>
sealed class Scenes : ITableSource
{
    static readonly string[] regions = ["meadow", "forest", "desert", "snow", "volcano"];

    public const int GemCave = 101, Vault = 102, Ruins = 103, Dream = 104, DragonNest = 105, Arena = 106, Greenhouse = 107;

    /// <summary>The scene of a chapter of the main line.</summary>
    public static int OfChapter(int chapter) => chapter;

    public void AddTo(TableRows rows)
    {
        // Day, evening, night. Light falls on everything but the sky, which has a picture of its own for each.
        (int, int, int)[] lights = [(255, 255, 255), (255, 206, 190), (150, 160, 226)];
        string?[] skies = [null, "dusk", "night"];
        for (var chapter = 1; chapter <= regions.Length * lights.Length; chapter++)
            rows.Add(Scene(OfChapter(chapter), regions[(chapter - 1) % regions.Length], lights[(chapter - 1) / regions.Length], skies[(chapter - 1) / regions.Length]));
        rows.Add(
            Scene(GemCave, "cave", lights[0]),
            Scene(Vault, "vault", lights[0]),
            Scene(Ruins, "ruins", lights[0]),
            Scene(Dream, "dream", lights[0]),
            Scene(DragonNest, "nest", lights[0]),
            // Nothing grows on its sand.
            Scene(Arena, "arena", lights[0]) is var arena ? arena with { Layers = [.. arena.Layers.SkipLast(1)] } : arena,
            new CfgScene
            {
                Id = Greenhouse, EnvironmentColor = new(255, 255, 255),
                Layers = [Layer(order: 0, height: 0, rate: 0, gap: 0, "scene/meadow-sky"), Layer(order: 20, height: 60, rate: 100, gap: 0, "farm/wall"), Layer(order: 50, height: 0, rate: 100, gap: 0, "farm/floor")],
            });
    }

    static CfgScene Scene(int id, string place, (int R, int G, int B) light, string? sky = null) => new()
    {
        Id = id,
        EnvironmentColor = new(light.R, light.G, light.B),
        Layers =
        [
            Layer(order: 0, height: 0, rate: 0, gap: 0, $"scene/{sky ?? place}-sky"),
            Layer(order: 5, height: 0, rate: 5, gap: 400, $"scene/{place}-cloud-1", $"scene/{place}-cloud-2"),
            Layer(order: 10, height: 120, rate: 8, gap: 0, $"scene/{place}-far"),
            Layer(order: 20, height: 90, rate: 25, gap: 0, $"scene/{place}-hills"),
            Layer(order: 30, height: 98, rate: 60, gap: 160, $"scene/{place}-tree-1", $"scene/{place}-tree-2"),
            Layer(order: 50, height: 0, rate: 100, gap: 0, $"scene/{place}-road"),
            Layer(order: 60, height: -46, rate: 100, gap: 240, $"scene/{place}-grass-1", $"scene/{place}-grass-2"),
        ],
    };

    /// <param name="rate">How much of the way it moves along: 0 stands still on the screen, 100 on the road.</param>
    static SceneLayer Layer(int order, int height, int rate, int gap, params List<string> items) => new()
    {
        Order = order,
        AnchorHeight = height,
        Rate = rate,
        ItemGap = new() { Min = gap / 2, Max = gap },
        Items = items,
    };
}

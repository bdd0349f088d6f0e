namespace Halvost.Content.Tables;

static class GameData
{
    /// <summary>Where two sources fill one table, the first of them gives its first rows.</summary>
    public static IReadOnlyList<ITableSource> Sources { get; } =
    [
        new Settings(),
        new Start(),
        new Systems(),
        new Sounds(),
        new Guides(),
        new Lists(),
        new Props(),
        new Stats(),
        new Leaders(),
        new Enemies(),
        new Bullets(),
        new Companions(),
        new Dungeons(),
        new DungeonEffects(),
        new Skills(),
        new MagicGear(),
        new Scenes(),
        new MainStages(),
        new Pieces(),
        new Enhancement(),
        new Tasks(),
        new Income(),
        new Ads(),
        new ShopItems(),
        new Pets(),
        new Strategies(),
        new Relics(),
        new Masteries(),
        new Researches(),
        new Books(),
        new Traits(),
    ];
}

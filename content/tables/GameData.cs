namespace Halvost.Content.Tables;

static class GameData
{
    /// <summary>Where two sources fill one table, the first of them gives its first rows.</summary>
    public static IReadOnlyList<ITableSource> Sources { get; } =
    [
        new Props(),
        new Stats(),
    ];
}

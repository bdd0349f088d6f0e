namespace Halvost.Content.Tables;

static class GameData
{
    /// <summary>
    /// Every source of rows, found by itself, those of the same order by their names. Where two fill one table, the first of them gives
    /// its first rows.
    /// </summary>
    public static IReadOnlyList<ITableSource> Sources { get; } =
    [
        .. typeof(GameData).Assembly.GetTypes()
            .Where(t => t.IsClass && !t.IsAbstract && typeof(ITableSource).IsAssignableFrom(t) && t.GetConstructor(Type.EmptyTypes) is not null)
            .Select(t => (ITableSource)Activator.CreateInstance(t)!)
            .OrderBy(s => s.Order).ThenBy(s => s.GetType().Name, StringComparer.Ordinal),
    ];
}

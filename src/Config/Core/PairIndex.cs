namespace Cfg;

/// <summary>Finds rows by two of their fields; of several rows with the same two, the first in the file.</summary>
sealed class PairIndex<TKind, TRow>
    where TKind : struct, Enum
    where TRow : class
{
    readonly Dictionary<(TKind, int), TRow> rows;

    public PairIndex(List<TRow> list, Func<TRow, (TKind, int)> key)
    {
        rows = new Dictionary<(TKind, int), TRow>(list.Count);
        foreach (var row in list)
            rows.TryAdd(key(row), row);
    }

    public TRow? this[TKind kind, int number] => rows.GetValueOrDefault((kind, number));
}

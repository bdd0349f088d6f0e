namespace Cfg;

/// <summary>Rows on their way into table files. The order in which they are added is the order in the file.</summary>
public sealed class TableRows
{
    readonly Dictionary<string, List<TableRecordBase>> _rows = [];

    public TableRows Add<TRow>(params IEnumerable<TRow> rows)
        where TRow : TableRecordBase, ITableRow
    {
        if (!_rows.TryGetValue(TRow.TableFile, out var list))
            _rows[TRow.TableFile] = list = [];
        list.AddRange(rows);
        return this;
    }

    public IReadOnlyList<TableRecordBase> Of(string file) => _rows.GetValueOrDefault(file) ?? [];

    /// <summary>The bytes of one table file; a table without rows is a valid one.</summary>
    public byte[] ToFile(string file)
    {
        var rows = Of(file);
        var writer = new TableByteWriter();
        writer.WriteSize(rows.Count);
        foreach (var row in rows)
            row.Write(writer);
        return writer.ToArray();
    }

    /// <summary>The tables as a game would load them, with blank rows where exactly one must be. For tests and tools.</summary>
    public Tables ToTables()
    {
        foreach (var (file, row, isOneRow) in Tables.Files)
        {
            if (isOneRow && Of(file).Count == 0)
                _rows[file] = [(TableRecordBase)Activator.CreateInstance(row)!];
        }

        return new Tables(file => new TableByteReader(ToFile(file)));
    }
}

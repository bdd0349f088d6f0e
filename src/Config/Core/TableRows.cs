namespace Cfg;

/// <summary>Rows on their way into table files. The order in which they are added is the order in the file.</summary>
public sealed class TableRows
{
    readonly Dictionary<string, List<TableRecordBase>> rows = [];

    public TableRows Add<TRow>(params IEnumerable<TRow> added)
        where TRow : TableRecordBase, ITableRow
    {
        if (!rows.TryGetValue(TRow.TableFile, out var list))
            rows[TRow.TableFile] = list = [];
        list.AddRange(added);
        return this;
    }

    /// <summary>Puts another row in the place of each.</summary>
    public TableRows Change<TRow>(Func<TRow, TRow>? change)
        where TRow : TableRecordBase, ITableRow
    {
        if (change is not null && rows.TryGetValue(TRow.TableFile, out var list))
            rows[TRow.TableFile] = [.. list.Select(row => change((TRow)row))];
        return this;
    }

    public IReadOnlyList<TableRecordBase> Of(string file) => rows.GetValueOrDefault(file) ?? [];

    /// <summary>The bytes of one table file; a table without rows is a valid one.</summary>
    public byte[] ToFile(string file)
    {
        var list = Of(file);
        var writer = new TableByteWriter();
        writer.WriteSize(list.Count);
        foreach (var row in list)
            row.Write(writer);
        return writer.ToArray();
    }

    /// <summary>The tables as a game would load them, with blank rows where exactly one must be. For tests and tools.</summary>
    public Tables ToTables()
    {
        FillOneRowTables();
        return new Tables(file => new TableByteReader(ToFile(file)));
    }

    /// <summary>Gives every table that needs exactly one row and has none a blank one, and names those tables.</summary>
    public List<string> FillOneRowTables()
    {
        var filled = new List<string>();
        foreach (var (file, row, isOneRow) in Tables.Files)
        {
            if (!isOneRow || Of(file).Count > 0)
                continue;
            rows[file] = [(TableRecordBase)Activator.CreateInstance(row, null, 0)!];
            filled.Add(file);
        }

        return filled;
    }
}

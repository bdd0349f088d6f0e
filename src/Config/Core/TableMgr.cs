namespace Cfg;

/// <summary>
/// The way to all tables: <c>TableMgr.Tables.TbProps</c>. The game hands in the files as they arrive
/// and then calls <see cref="Build"/>; who has them at hand calls <see cref="Load"/>.
/// </summary>
public static class TableMgr
{
    static readonly Dictionary<string, TableByteReader> tableByteBufs = [];
    static Tables? tables;

    /// <summary>Null until the tables are loaded; nobody may ask before.</summary>
    public static Tables Tables => tables!;

    public static bool IsLoaded => tables != null;

    /// <param name="assetPath">The table's name is what stands between the last slash and the last dot.</param>
    public static void AddFile(string assetPath, ReadOnlyMemory<byte> bytes)
    {
        var start = assetPath.LastIndexOf('/') + 1;
        var end = assetPath.LastIndexOf('.');
        if (end < start)
            throw new ArgumentException($"no table name in \"{assetPath}\"");
        tableByteBufs[assetPath[start..end]] = new TableByteReader(bytes);
    }

    public static TableByteReader LoadByteBuf(string fileName) =>
        tableByteBufs.TryGetValue(fileName, out var reader) ? reader : throw new KeyNotFoundException("no such file");

    /// <summary>Makes the tables from the files added so far. Throws <see cref="TableLoadError"/>, which names the table.</summary>
    public static void Build()
    {
        try
        {
            tables = new Tables(LoadByteBuf);
        }
        finally
        {
            tableByteBufs.Clear();
        }
    }

    /// <param name="files">Gives the bytes of the table file of that name ("global_tbprops").</param>
    public static void Load(Func<string, ReadOnlyMemory<byte>> files) => Use(new Tables(name => new TableByteReader(files(name))));

    public static void Use(Tables all) => tables = all;

    /// <summary>Turns a text id into the text of the player's language; null when there is none. Set by whoever knows the language.</summary>
    public static Func<int, string?> GetLanguage { get; set; } = id => Tables.TbLocalization.GetOrDefault(id)?.Chinese;

    public static void OnDestroy()
    {
        tableByteBufs.Clear();
        tables = null;
    }
}

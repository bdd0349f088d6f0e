namespace Cfg;

/// <summary>The way to all tables: <c>TableMgr.Tables.TbProps</c>.</summary>
public static class TableMgr
{
    static Tables? tables;

    /// <summary>Null until the tables are loaded; nobody may ask before.</summary>
    public static Tables Tables => tables!;

    public static bool IsLoaded => tables != null;

    /// <param name="files">Gives the bytes of the table file of that name ("global_tbprops").</param>
    /// <exception cref="TableLoadError">It names the table.</exception>
    public static void Load(Func<string, ReadOnlyMemory<byte>> files) => Use(new Tables(name => new TableByteReader(files(name))));

    public static void Use(Tables all) => tables = all;

    /// <summary>Turns a text id into the text of the player's language; null when there is none. Set by whoever knows the language.</summary>
    public static Func<int, string?> GetLanguage { get; set; } = id => Tables.TbLocalization.GetOrDefault(id)?.Chinese;

    public static void OnDestroy() => tables = null;
}

namespace Halvost.Game;

/// <summary>Chooses the display language and turns text ids into texts.</summary>
public static class L10nHelper
{
    public const int English = 10;
    public const int Korean = 23;
    public const int ChineseSimplified = 40;

    const string languageKey = "SettingLanguage";

    // Rows with line breaks, ready to show. Emptied when other tables are loaded.
    static readonly Dictionary<(int Language, int Id), string> texts = [];
    static Tables? textsOf;

    // Table records that make texts of their own ask here.
    static L10nHelper() => TableMgr.GetLanguage = GetLanguage;

    public static IReadOnlyList<int> SystemLanguages { get; } = [English, ChineseSimplified, Korean];

    /// <summary>Asked for at the start, for this run alone; a choice made in the game ends it.</summary>
    public static int? Forced { get; set; }

    /// <summary>The account's choice. Until one has logged in, and for who has never chosen, the last choice made here, or else the device's language.</summary>
    public static int Language
    {
        get => Forced ?? (LocalDataMgr.Exists ? LocalDataMgr.Inst.GetInt(languageKey, LocalDataMgr.Inst.GetInt(languageKey, DeviceLanguage, isGlobal: true), isGlobal: false) : DeviceLanguage);
        set
        {
            Forced = null;
            foreach (var isGlobal in (ReadOnlySpan<bool>)[false, true]) LocalDataMgr.Inst.SetInt(languageKey, SystemLanguages.Contains(value) ? value : English, isGlobal);
            LocalDataMgr.Inst.Save();
        }
    }

    static int DeviceLanguage => Of(Platform.Device.Language);

    /// <summary>The language of a tag such as "zh-CN"; English for all that the game does not speak.</summary>
    public static int Of(string tag) => tag switch
    {
        var l when l.StartsWith("ko", StringComparison.OrdinalIgnoreCase) => Korean,
        var l when l.StartsWith("zh", StringComparison.OrdinalIgnoreCase) => ChineseSimplified,
        _ => English,
    };

    /// <summary>Null for id 0 and for an id that the table does not have.</summary>
    public static string? GetLanguage(int id) => GetLanguage(Language, id);

    public static string? GetLanguage(int language, int id)
    {
        if (id == 0)
            return null;
        if (textsOf != TableMgr.Tables)
        {
            texts.Clear();
            textsOf = TableMgr.Tables;
        }
        if (texts.TryGetValue((language, id), out var known))
            return known;
        if (textsOf?.TbLocalization.GetOrDefault(id) is not { } row)
        {
            Log.Warn($"GetLanguage Cfg Failed! Key:{id}");
            return null;
        }
        var text = language switch
        {
            Korean => row.Korean,
            ChineseSimplified => row.Chinese,
            _ => row.English,
        };
        return texts[(language, id)] = text.Replace("\\n", "\n", StringComparison.Ordinal);
    }

    /// <summary>Empty when there is no such text.</summary>
    public static string Text(int id) => GetLanguage(id) ?? "";

    /// <summary>A text with values in its places. The blank at the end of a time is not meant for the middle of a sentence.</summary>
    public static string Text(int id, params ReadOnlySpan<object?> values)
    {
        object?[] parts = [.. values];
        foreach (ref var part in parts.AsSpan())
            if (part is string text) part = text.TrimEnd();
        return string.Format(CultureInfo.InvariantCulture, Text(id), parts);
    }

    public static string? ToLaunguageTxt(int id) => GetLanguage(id);
}

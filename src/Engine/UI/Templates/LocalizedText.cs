namespace Halvost.Engine;

/// <summary>Fills the label beside it with a text of the display language.</summary>
public sealed class LocalizedText : Component
{
    /// <summary>Turns a text's id into the text of the display language.</summary>
    public static Func<int, string?> Texts { get; set; } = id => "#" + id;

    static readonly HashSet<LocalizedText> shown = [];
    static int current;

    int version = -1;

    public int Id
    {
        get;
        set
        {
            field = value;
            Apply();
        }
    }

    /// <summary>The display language is another one: shown labels change at once, others when they are shown.</summary>
    public static void LanguageChanged()
    {
        current++;
        foreach (var label in shown) label.Apply();
    }

    internal static void Reset() => shown.Clear();

    protected override void OnEnable()
    {
        shown.Add(this);
        if (version != current) Apply();
    }

    protected override void OnDisable() => shown.Remove(this);

    void Apply()
    {
        if (Node is null || Get<Text>() is not { } label) return;
        version = current;
        label.Value = Texts(Id) ?? "";
        if (Id != 0 && label.Value.Length == 0) Log.Warn($"Null Language Text: {Id} GoObjName:{Node.Name}");
    }
}

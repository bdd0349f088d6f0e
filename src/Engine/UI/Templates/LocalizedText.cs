namespace Halvost.Engine;

/// <summary>Fills the label beside it with a text of the display language.</summary>
public sealed class LocalizedText : Component
{
    /// <summary>Turns a text's id into the text of the display language.</summary>
    public static Func<int, string?> Texts { get; set; } = id => "#" + id;

    int version = -1;

    static int current;

    public int Id
    {
        get;
        set
        {
            field = value;
            Apply();
        }
    }

    /// <summary>The display language is another one: labels change when shown, those under the node at once.</summary>
    public static void LanguageChanged(Node? shown)
    {
        current++;
        if (shown is null) return;
        var labels = new List<LocalizedText>();
        shown.GetInChildren(labels);
        foreach (var label in labels) label.Apply();
    }

    protected override void OnEnable()
    {
        if (version != current) Apply();
    }

    void Apply()
    {
        if (Node is null || Get<Text>() is not { } label) return;
        version = current;
        label.Value = Texts(Id) ?? "";
    }
}

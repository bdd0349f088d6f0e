using System.Runtime.CompilerServices;

namespace Halvost.Engine;

public enum TextAlign : byte { Left, Center, Right }

public enum TextVAlign : byte { Top, Middle, Bottom }

/// <summary>What becomes of a text that does not fit its rectangle. Shrinking ends at <see cref="Text.MinSize"/>, then dots follow.</summary>
public enum TextOverflow : byte { Shrink, Ellipsis, Visible }

/// <summary>
/// A label. It is laid out only when something about it changed. A rectangle without width or height sets no limit in
/// that direction.
/// </summary>
public sealed partial class Text : Graphic
{
    TextBody body = new();
    string? value = "";

    public Text() => RaycastTarget = false;

    public string Value
    {
        get => value ??= body.ToString();
        set
        {
            value ??= "";
            if (this.value is { } old ? old == value : body.Is(value)) return;
            this.value = value;
            body.Set(value);
            Changed();
        }
    }

    /// <summary>Like <see cref="Value"/>, without a string: for numbers that change all the time.</summary>
    public void SetChars(ReadOnlySpan<char> chars)
    {
        if (body.Is(chars)) return;
        value = null;
        body.Set(chars);
        Changed();
    }

    public void SetNumber(long number)
    {
        Span<char> digits = stackalloc char[26];
        number.TryFormat(digits, out var count, "N0", CultureInfo.InvariantCulture);
        SetChars(digits[..count]);
    }

    /// <summary><c>label.Write($"{count}/{need}")</c> leaves no garbage.</summary>
    public void Write(ref DefaultInterpolatedStringHandler text)
    {
        SetChars(text.Text);
        text.Clear();
    }

    public float FontSize { get; set => Set(ref field, value); } = 26;
    public FontWeight Weight { get; set => Set(ref field, value); }

    /// <summary>Width of the outline in canvas units; 0 for none.</summary>
    public float Outline { get; set; }
    public Color OutlineColor { get; set; } = new(0x2b / 255f, 0x1e / 255f, 0x3f / 255f);

    public TextAlign Align { get; set => Set(ref field, value); } = TextAlign.Center;
    public TextVAlign VAlign { get; set => Set(ref field, value); } = TextVAlign.Middle;

    /// <summary>Breaks lines at the rectangle's width.</summary>
    public bool Wrap { get; set => Set(ref field, value); }

    public TextOverflow Overflow { get; set => Set(ref field, value); }

    /// <summary>Takes the largest size between <see cref="MinSize"/> and <see cref="MaxSize"/> that fits.</summary>
    public bool AutoSize { get; set => Set(ref field, value); }

    /// <summary>0: half of <see cref="FontSize"/>.</summary>
    public float MinSize { get; set => Set(ref field, value); }

    /// <summary>0: <see cref="FontSize"/>.</summary>
    public float MaxSize { get; set => Set(ref field, value); }

    /// <summary>Distance of lines, as a factor of the font's own.</summary>
    public float LineSpacing { get; set => Set(ref field, value); } = 1;

    /// <summary>Reads tags: size, color, br, b, sprite.</summary>
    public bool RichText { get; set => Set(ref field, value); } = true;

    /// <summary>Reads no tags but sprites: for what players write.</summary>
    public bool OnlySprites { get; set => Set(ref field, value); }

    /// <summary>Finds the picture of a sprite tag.</summary>
    public static Func<int, Sprite?>? InlineSprite { get; set; }

    /// <summary>Makes a text of someone else's safe to stand in a rich one: nothing in it is read as a tag.</summary>
    /// <param name="sprites">Sprite tags stay what they are.</param>
    public static string Escape(string text, bool sprites = false)
    {
        const string sprite = "<sprite=";
        if (!text.Contains('<')) return text;
        var safe = text.Replace("<", "<" + TextBody.Joiner);
        return sprites ? safe.Replace($"<{TextBody.Joiner}{sprite[1..]}", sprite, StringComparison.Ordinal) : safe;
    }

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Changed();
    }

    void Changed()
    {
        body.IsParsed = arranged = false;
        if (Node is { Fitter: not null } or { ContentSized: not 0 }) Layout.MarkDirty(Node);
    }

    protected override void OnCreate()
    {
        // A copy has its own body.
        var text = Value;
        (body, pictures) = (new(), null);
        body.Set(text);
        arranged = false;
    }
}

namespace Halvost.Engine;

public enum TextAlign : byte { Left, Center, Right }

public enum TextVAlign : byte { Top, Middle, Bottom }

/// <summary>What becomes of a text that does not fit its rectangle.</summary>
public enum TextOverflow : byte { Shrink, Ellipsis, Visible }

/// <summary>A label. Laid out only when something about it changed.</summary>
public partial class Text : Graphic
{
    public string Value { get; set; } = "";
    public float FontSize { get; set; } = 26;
    public FontWeight Weight { get; set; }

    /// <summary>Width of the outline in canvas units; 0 for none.</summary>
    public float Outline { get; set; }
    public Color OutlineColor { get; set; } = new(0x2b / 255f, 0x1e / 255f, 0x3f / 255f);

    public TextAlign Align { get; set; } = TextAlign.Center;
    public TextVAlign VAlign { get; set; } = TextVAlign.Middle;

    /// <summary>Breaks lines at the rectangle's width.</summary>
    public bool Wrap { get; set; }

    public TextOverflow Overflow { get; set; }

    /// <summary>Takes the largest size between <see cref="MinSize"/> and <see cref="MaxSize"/> that fits.</summary>
    public bool AutoSize { get; set; }
    public float MinSize { get; set; }
    public float MaxSize { get; set; }

    /// <summary>Distance of lines, as a factor of the font's own.</summary>
    public float LineSpacing { get; set; } = 1;

    /// <summary>Reads tags: size, color, br, b, sprite.</summary>
    public bool RichText { get; set; } = true;

    public override void Draw(DrawList list, in DrawState state) { }
}

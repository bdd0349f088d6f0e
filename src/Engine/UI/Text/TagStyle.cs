using System.Runtime.CompilerServices;

namespace Halvost.Engine;

enum TagResult : byte { Style, Break, Sprite }

/// <summary>What the tags read so far say about the next letter.</summary>
struct TagStyle(FontWeight weight, float fontSize)
{
    const int Deepest = 8;

    [InlineArray(Deepest)]
    struct Sizes { float first; }

    [InlineArray(Deepest)]
    struct Colors { Color first; }

    readonly FontWeight ownWeight = weight;
    Sizes sizes;
    Colors colors;
    int sizeDepth, colorDepth, boldDepth;

    /// <summary>A factor of the label's size.</summary>
    public float Size = 1;
    public Color Color = Color.White;
    public readonly bool HasColor => colorDepth > 0;
    public readonly FontWeight Weight => boldDepth > 0 ? FontWeight.Heavy : ownWeight;
    public int Sprite;

    /// <summary>
    /// Reads a tag whose "&lt;" lies before <paramref name="at"/> and moves behind it. False, and nothing moved, when it
    /// is no tag: the sign is then shown as it stands.
    /// </summary>
    public bool Read(ReadOnlySpan<char> text, ref int at, bool onlySprites, out TagResult result)
    {
        result = TagResult.Style;
        var rest = text[at..];
        var end = rest[..Math.Min(rest.Length, 40)].IndexOf('>');
        if (end <= 0) return false;
        var tag = rest[..end];
        var equals = tag.IndexOf('=');
        var name = equals < 0 ? tag : tag[..equals];
        var value = equals < 0 ? default : tag[(equals + 1)..].Trim('"');
        if (name is "sprite")
        {
            if (!int.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out Sprite)) return false;
            result = TagResult.Sprite;
        }
        else if (onlySprites || !ReadStyle(name, value, ref result)) return false;
        at += end + 1;
        return true;
    }

    bool ReadStyle(ReadOnlySpan<char> name, ReadOnlySpan<char> value, ref TagResult result)
    {
        switch (name)
        {
            case "br":
                result = TagResult.Break;
                return true;
            case "b":
                boldDepth++;
                return true;
            case "/b":
                boldDepth = Math.Max(0, boldDepth - 1);
                return true;
            case "color":
                if (!TextColors.TryFind(value, out var color)) return false;
                if (colorDepth < Deepest) colors[colorDepth] = Color;
                colorDepth++;
                Color = color;
                return true;
            case "/color":
                if (colorDepth > 0 && --colorDepth < Deepest) Color = colors[colorDepth];
                return true;
            case "size":
                var percent = value.EndsWith("%");
                if (!float.TryParse(value.TrimEnd('%'), NumberStyles.Float, CultureInfo.InvariantCulture, out var size) || !(size > 0)) return false;
                if (sizeDepth < Deepest) sizes[sizeDepth] = Size;
                sizeDepth++;
                Size = Math.Clamp(percent ? size / 100 : size / fontSize, 0.1f, 10);
                return true;
            case "/size":
                if (sizeDepth > 0 && --sizeDepth < Deepest) Size = sizes[sizeDepth];
                return true;
            default: return false;
        }
    }
}

/// <summary>Colours that texts call by name, in the tones of the game.</summary>
static class TextColors
{
    static readonly Dictionary<string, Color> names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["white"] = Color.White, ["black"] = Color.Parse("#2b1e3f"), ["grey"] = Color.Parse("#8c84a8"), ["gray"] = Color.Parse("#8c84a8"),
        ["red"] = Color.Parse("#ff5a52"), ["green"] = Color.Parse("#57c84d"), ["blue"] = Color.Parse("#3fa9ff"), ["yellow"] = Color.Parse("#ffd75e"),
        ["orange"] = Color.Parse("#ff9a2e"), ["purple"] = Color.Parse("#c05cff"), ["pink"] = Color.Parse("#ff8ad0"), ["cyan"] = Color.Parse("#45dcff"),
    };
    static readonly Dictionary<string, Color>.AlternateLookup<ReadOnlySpan<char>> byName = names.GetAlternateLookup<ReadOnlySpan<char>>();

    public static bool TryFind(ReadOnlySpan<char> text, out Color color) => byName.TryGetValue(text, out color) || Color.TryParse(text, out color);
}

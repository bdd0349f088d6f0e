using System.Text.RegularExpressions;

namespace Halvost.Content;

/// <summary>One picture to draw: SVG text whose root element carries the measures.</summary>
/// <param name="Name">Folder and file name without extension, as the game asks for it.</param>
/// <param name="File">What a fault names.</param>
public sealed partial record ArtPicture(string Name, string File, string Svg)
{
    /// <summary>
    /// A file with <c>data-each="gold #ffd75e #f5972a; green #9be35e #4aa83c"</c> stands for several pictures: the first
    /// word takes the place of "_" in the name, or is appended; the others replace $1, $2 and so on. "-" adds nothing.
    /// </summary>
    public static IEnumerable<ArtPicture> Read(string name, string file, string svg)
    {
        if (FigureParts.Is(svg)) return FigureParts.Read(file, svg);
        var each = Each().Match(svg);
        if (!each.Success) return [new(name, file, svg)];
        var body = svg.Remove(each.Index, each.Length);
        return each.Groups[1].Value.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries).Select(line =>
        {
            var words = line.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            var text = Place().Replace(body, m =>
            {
                var at = int.Parse(m.Groups[1].ValueSpan, CultureInfo.InvariantCulture);
                return at < words.Length ? words[at].Replace('_', ' ') : throw new FormatException($"{file}: \"{line}\" has no ${at}");
            });
            return new ArtPicture(Named(name, words[0]), file, text);
        });
    }

    static string Named(string name, string word) =>
        word == "-" ? name : name.Contains('_') ? name.Replace("_", word) : $"{name}-{word}";

    /// <summary>Canvas units.</summary>
    public Vector2 Size
    {
        get
        {
            var box = Numbers("viewBox", 4) ?? throw new FormatException($"{File}: no viewBox");
            return box[0] == 0 && box[1] == 0 && box[2] > 0 && box[3] > 0 ? new(box[2], box[3])
                : throw new FormatException($"{File}: the viewBox must start at 0 0 and have a size");
        }
    }

    /// <summary>Left, bottom, right, top in units; one number stands for all four.</summary>
    public Vector4 Border => Numbers("data-border", 4) is { } b ? new(b[0], b[1], b[2], b[3]) : default;

    /// <summary>Fractions of the size from the lower left corner.</summary>
    public Vector2 Pivot => Numbers("data-pivot", 2) is { } p ? new(p[0], p[1]) : new(0.5f, 0.5f);

    float[]? Numbers(string attribute, int count)
    {
        var root = Root().Match(Svg);
        var found = Regex.Match(root.Value, $"\\s{attribute}=\"([^\"]*)\"");
        if (!found.Success) return null;
        var words = found.Groups[1].Value.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[count];
        for (var i = 0; i < count; i++)
            if ((words.Length != count && words.Length != 1)
                || !float.TryParse(words[Math.Min(i, words.Length - 1)], CultureInfo.InvariantCulture, out numbers[i]))
                throw new FormatException($"{File}: {attribute}=\"{found.Groups[1].Value}\" must be {count} numbers");
        return numbers;
    }

    [GeneratedRegex("\\sdata-each=\"([^\"]*)\"")]
    private static partial Regex Each();

    [GeneratedRegex("\\$([0-9])")]
    private static partial Regex Place();

    [GeneratedRegex("<svg[^>]*>")]
    private static partial Regex Root();
}

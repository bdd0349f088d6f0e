using System.Text.RegularExpressions;

namespace Halvost.Content;

/// <summary>
/// Gives shapes marked <c>data-lit="ANGLE SIZE"</c> the light of the whole game, from the upper left: a darker edge
/// below, a bright line above, the outline on top. ANGLE is how far the shape is turned by the groups around it;
/// SIZE (1 unless given) thins both lines for small parts.
/// </summary>
public static partial class ArtLight
{
    public static string Apply(string svg, string prefix = "lit")
    {
        var number = 0;
        return Lit().Replace(svg, m =>
        {
            var words = m.Groups["lit"].Value.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            var angle = -Number(words, 0, 0) * MathF.PI / 180;
            var size = Number(words, 1, 1);
            var shape = m.Value.Replace(m.Groups["mark"].Value, "");
            var turn = Transform().Match(shape);
            if (turn.Success) shape = shape.Remove(turn.Index, turn.Length);
            // Without its own colours the shape can be drawn again as an edge.
            var bare = Paint().Replace(shape, "");
            var clip = $"{prefix}{number++}";
            var (x, y) = ((MathF.Cos(angle) - MathF.Sin(angle)) * size, (MathF.Sin(angle) + MathF.Cos(angle)) * size);
            string Edge(string colour, float opacity, float width, float shift) => bare.Insert(bare.IndexOf(' '), string.Create(CultureInfo.InvariantCulture,
                $" fill=\"none\" stroke=\"{colour}\" stroke-opacity=\"{opacity}\" stroke-width=\"{width * size:0.##}\" transform=\"translate({x * shift:0.##} {y * shift:0.##})\""));
            var outline = Fill().Replace(shape, "");
            return $"<g{turn.Value}><clipPath id=\"{clip}\">{bare}</clipPath>{Stroke().Replace(shape, " stroke-width=\"0\"")}"
                + $"<g clip-path=\"url(#{clip})\">{Edge("#2b1e3f", 0.24f, 9, -3.4f)}{Edge("#ffffff", 0.5f, 3.2f, 4.1f)}</g>"
                + $"{outline.Insert(outline.IndexOf(' '), " fill=\"none\"")}</g>";
        });
    }

    static float Number(string[] words, int i, float otherwise) =>
        i < words.Length ? float.Parse(words[i], CultureInfo.InvariantCulture) : otherwise;

    [GeneratedRegex("""<(?:path|rect|circle|ellipse)[^>]*?(?<mark> data-lit="(?<lit>[^"]*)")[^>]*/>""")]
    private static partial Regex Lit();

    [GeneratedRegex(""" transform="[^"]*"(?=[\s/])""")]
    private static partial Regex Transform();

    [GeneratedRegex(""" (?:fill|stroke|stroke-width|opacity)="[^"]*"(?=[\s/])""")]
    private static partial Regex Paint();

    [GeneratedRegex(""" stroke-width="[^"]*"(?=[\s/])""")]
    private static partial Regex Stroke();

    [GeneratedRegex(""" fill="[^"]*"(?=[\s/])""")]
    private static partial Regex Fill();
}

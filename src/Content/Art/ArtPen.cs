using System.Text;

namespace Halvost.Content;

/// <summary>Writes SVG for pictures that code draws, with the outline and light of all others.</summary>
public sealed class ArtPen
{
    const string Ink = "#2b1e3f";
    readonly StringBuilder text = new();

    /// <summary>How far the groups around are turned, so that light keeps coming from the upper left.</summary>
    public float Turned { get; set; }

    /// <summary>Draws only where the picture's edge glows, in white, to lie behind the picture.</summary>
    public bool Edge { get; init; }

    /// <param name="fill">A gradient of defs.svg, or a colour that starts with #.</param>
    /// <param name="light">How strong the lit edge is; 0 for small flat parts.</param>
    public ArtPen Body(string path, string fill, float outline = 5, float light = 1)
    {
        if (Edge)
        {
            text.Append($"<path d=\"{path}\" fill=\"#ffffff\" stroke=\"#ffffff\" stroke-width=\"{outline + 9}\"/>");
            return this;
        }
        var lit = light > 0 ? $" data-lit=\"{Turned} {light}\"" : "";
        text.Append($"<path d=\"{path}\" fill=\"{Colour(fill)}\" stroke-width=\"{outline}\"{lit}/>");
        return this;
    }

    /// <summary>The same shape on both sides of x = 0.</summary>
    public ArtPen Pair(string path, string fill, float outline = 5, float light = 1)
    {
        Body(path, fill, outline, light);
        text.Append("<g transform=\"scale(-1 1)\">");
        var turned = Turned;
        // Seen in the mirror the light comes from the other side.
        Turned = -90 - turned;
        Body(path, fill, outline, light);
        Turned = turned;
        text.Append("</g>");
        return this;
    }

    public ArtPen Disc(float x, float y, float r, string fill, float outline = 5, float light = 1) =>
        Body($"M{x - r} {y} a{r} {r} 0 1 1 {2 * r} 0 a{r} {r} 0 1 1 {-2 * r} 0 Z", fill, outline, light);

    /// <summary>A shape without outline.</summary>
    public ArtPen Flat(string path, string fill, float opacity = 1)
    {
        if (Edge) return this;
        text.Append($"<path d=\"{path}\" fill=\"{Colour(fill)}\" opacity=\"{opacity}\"/>");
        return this;
    }

    public ArtPen Line(string path, string colour, float width, float opacity = 1) => Edge ? this : Stroke(path, colour, width, opacity);

    ArtPen Stroke(string path, string colour, float width, float opacity)
    {
        text.Append($"<path d=\"{path}\" stroke=\"{Colour(colour)}\" stroke-width=\"{width}\" opacity=\"{opacity}\"/>");
        return this;
    }

    /// <summary>A thick line with an outline: bands, cords, chains.</summary>
    public ArtPen Tube(string path, string colour, float width, float outline = 4.5f) =>
        Line(path, Ink, width + 2 * outline).Line(path, colour, width);

    public ArtPen Spark(float x, float y, float r) => Flat(
        $"M{x} {y - r} Q{x + r * 0.12f} {y - r * 0.12f} {x + r} {y} Q{x + r * 0.12f} {y + r * 0.12f} {x} {y + r} Q{x - r * 0.12f} {y + r * 0.12f} {x - r} {y} Q{x - r * 0.12f} {y - r * 0.12f} {x} {y - r} Z", "#ffffff", 0.95f);

    public ArtPen Push(string transform)
    {
        text.Append($"<g transform=\"{transform}\">");
        return this;
    }

    public ArtPen Pop()
    {
        text.Append("</g>");
        return this;
    }

    public static string Star(float x, float y, float r, float inner = 0.45f, int points = 5)
    {
        var path = new StringBuilder("M");
        for (var i = 0; i < 2 * points; i++)
        {
            var (a, b) = (MathF.PI * i / points, i % 2 == 0 ? r : r * inner);
            path.Append($"{x + b * MathF.Sin(a):0.#} {y - b * MathF.Cos(a):0.#} ");
        }
        return path.Append('Z').ToString();
    }

    public string Svg(int width, int height, string attributes = "") =>
        $"<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"0 0 {width} {height}\" {attributes} stroke=\"{Ink}\" stroke-width=\"0\" stroke-linejoin=\"round\" stroke-linecap=\"round\" fill=\"none\">{text}</svg>";

    static string Colour(string name) => name[0] is '#' ? name : $"url(#{name})";
}

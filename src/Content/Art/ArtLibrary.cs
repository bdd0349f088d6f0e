using System.Text;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Halvost.Content;

/// <summary>
/// Gradients and shapes that all pictures share, from defs.svg. A picture that names one (<c>url(#gold)</c>,
/// <c>href="#star"</c>) gets it, and what it needs itself, without saying where it comes from.
/// </summary>
public sealed partial class ArtLibrary
{
    readonly Dictionary<string, (string Text, string[] Needs)> shapes = [];

    public ArtLibrary(string file)
    {
        if (!File.Exists(file)) return;
        Text = File.ReadAllText(file);
        foreach (var shape in XDocument.Parse(Text).Root!.Elements())
        {
            var id = shape.Attribute("id")?.Value ?? throw new FormatException($"{file}: a shape without id: {shape}");
            var text = ArtLight.Apply(shape.ToString(SaveOptions.DisableFormatting).Replace(" xmlns=\"http://www.w3.org/2000/svg\"", ""), id + "-lit");
            shapes[id] = (text, [.. References(text)]);
        }
    }

    public string Text { get; } = "";

    public string Complete(string svg)
    {
        svg = ArtLight.Apply(svg);
        var needed = new List<string>();
        void Add(string id)
        {
            if (needed.Contains(id) || svg.Contains($"id=\"{id}\"") || !shapes.TryGetValue(id, out var shape)) return;
            needed.Add(id);
            foreach (var other in shape.Needs) Add(other);
        }
        foreach (var id in References(svg)) Add(id);
        if (needed.Count == 0) return svg;
        var defs = new StringBuilder("<defs>");
        foreach (var id in needed) defs.Append(shapes[id].Text);
        return svg.Insert(svg.IndexOf('>', svg.IndexOf("<svg", StringComparison.Ordinal)) + 1, defs.Append("</defs>").ToString());
    }

    /// <summary>An id that the picture names and nobody has.</summary>
    public string? Missing(string svg) => References(svg).FirstOrDefault(id => !shapes.ContainsKey(id) && !svg.Contains($"id=\"{id}\""));

    static IEnumerable<string> References(string svg) => Reference().Matches(svg).Select(m => m.Groups[1].Value).Distinct();

    [GeneratedRegex("""(?:url\(|href=")#([\w-]+)""")]
    private static partial Regex Reference();
}

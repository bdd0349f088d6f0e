using System.Text;
using System.Xml.Linq;

namespace Halvost.Content;

/// <summary>
/// A drawing of a whole figure, cut into the parts that move. Its root says <c>data-figure="hero"</c>; every group with
/// a <c>slot</c> (and perhaps a <c>look</c>) is one sprite "figure/hero/SKIN/SLOT.LOOK", drawn where it belongs: the
/// origin is the figure's foot.
/// <code>
/// &lt;skin name="knight" hair="#ffb53d"/&gt; &lt;skin name="king" like="knight" hair="#ffffff"/&gt;
/// </code>
/// Words with $ take the skin's values. <c>for="knight mage"</c> keeps an element for these skins and those like them,
/// <c>not=</c> leaves it out there. A slot that has a group for the skin itself leaves its general group out.
/// </summary>
static class FigureParts
{
    sealed record Skin(string Name, HashSet<string> Kinds, Dictionary<string, string> Values);

    public static bool Is(string svg) => svg.Contains(" data-figure=\"", StringComparison.Ordinal);

    public static IEnumerable<ArtPicture> Read(string file, string svg)
    {
        XElement root;
        try { root = XDocument.Parse(svg).Root!; }
        catch (System.Xml.XmlException e) { throw new FormatException($"{file}({e.LineNumber}): {e.Message}"); }
        var figure = root.Attribute("data-figure")!.Value;
        var box = root.Attribute("viewBox")?.Value.Split(' ').Select(n => float.Parse(n, CultureInfo.InvariantCulture)).ToArray();
        if (box is not { Length: 4 }) throw new FormatException($"{file}: the viewBox must be four numbers");
        var skins = new Dictionary<string, Skin>();
        foreach (var s in root.Elements().Where(e => e.Name.LocalName == "skin"))
        {
            var name = s.Attribute("name")?.Value ?? throw new FormatException($"{file}: a skin without a name");
            var like = s.Attribute("like") is { } l ? skins.GetValueOrDefault(l.Value) ?? throw new FormatException($"{file}: there is no skin {l.Value} before {name}") : null;
            var values = new Dictionary<string, string>(like?.Values ?? []);
            foreach (var a in s.Attributes()) values[a.Name.LocalName] = a.Value;
            skins[name] = new(name, [name, .. like?.Kinds ?? [], .. (s.Attribute("kind")?.Value ?? "").Split(' ')], values);
        }
        var style = string.Concat(root.Attributes().Where(a => a.Name.LocalName.StartsWith("stroke", StringComparison.Ordinal) || a.Name.LocalName == "fill").Select(a => $" {a}"));
        var shared = string.Concat(root.Elements().Where(e => e.Name.LocalName == "defs").Select(Text));
        foreach (var skin in skins.Values)
            foreach (var part in Parts(root, skin).GroupBy(p => p.Name))
            {
                var groups = part.Any(p => p.Own) ? part.Where(p => p.Own) : part;
                var body = Fill(shared + string.Concat(groups.Select(g => Text(g.Element))), skin, file);
                yield return new($"figure/{figure}/{skin.Name}/{part.Key}", file, string.Create(CultureInfo.InvariantCulture,
                    $"<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"0 0 {box[2] * 2} {box[3] * 2}\" data-pivot=\"{-box[0] / box[2]} {(box[1] + box[3]) / box[3]}\"{style}><g transform=\"scale(2) translate({-box[0]} {-box[1]})\">{body}</g></svg>"));
            }
    }

    static IEnumerable<(string Name, bool Own, XElement Element)> Parts(XElement root, Skin skin)
    {
        foreach (var group in root.Elements().Where(e => e.Attribute("slot") is not null))
        {
            if (!Keeps(group, skin)) continue;
            var copy = new XElement(group);
            copy.Descendants().Where(e => !Keeps(e, skin)).ToList().ForEach(e => e.Remove());
            var look = group.Attribute("look")?.Value;
            yield return (group.Attribute("slot")!.Value + (look is null ? "" : "." + look), group.Attribute("for") is not null, copy);
        }
    }

    static bool Keeps(XElement e, Skin skin) =>
        (e.Attribute("for") is not { } only || only.Value.Split(' ').Any(skin.Kinds.Contains)) && (e.Attribute("not") is not { } but || !but.Value.Split(' ').Any(skin.Kinds.Contains));

    static string Text(XElement e) => e.ToString(SaveOptions.DisableFormatting).Replace(" xmlns=\"http://www.w3.org/2000/svg\"", "");

    static string Fill(string text, Skin skin, string file)
    {
        var to = new StringBuilder();
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] != '$')
            {
                to.Append(text[i]);
                continue;
            }
            var end = i + 1;
            while (end < text.Length && char.IsAsciiLetterOrDigit(text[end])) end++;
            var name = text[(i + 1)..end];
            to.Append(skin.Values.TryGetValue(name, out var value) ? value : throw new FormatException($"{file}: the skin {skin.Name} has no {name}"));
            i = end - 1;
        }
        return to.ToString();
    }
}

using Halvost.Content.Tables;

namespace Halvost.Content;

/// <summary>Window templates travel inside the game itself; here their pictures, texts and sounds are looked up.</summary>
public sealed class WindowStep(ArtStep art) : IContentStep
{
    static readonly float[] textSizes = [19, 22, 26, 32, 40];

    /// <summary>Great moments may be as large as they like.</summary>
    const float GreatText = 44;

    public string Name => "windows";

    public StepResult Build(string content, string output) => new("part of the game", []);

    public StepResult Check(string content)
    {
        var faults = new SortedSet<string>(StringComparer.Ordinal);
        var templates = new Dictionary<string, TemplateElement>();
        foreach (var file in Directory.EnumerateFiles(Path.Combine(content, "windows"), "*.xml", SearchOption.AllDirectories))
            try
            {
                var place = "content/" + Path.GetRelativePath(content, file).Replace('\\', '/');
                templates[Path.GetFileNameWithoutExtension(file)] = TemplateElement.Parse(place, File.ReadAllText(file));
            }
            catch (TemplateException e) { faults.Add(e.ToString()); }

        var sprites = art.NamesOf(content);
        var texts = Directory.EnumerateFiles(Path.Combine(content, "texts"), "*.csv").SelectMany(f => TextFile.Read(f, f, [])).Select(t => t.Id).ToHashSet();
        var expander = new TemplateExpander(name => templates.GetValueOrDefault(name));
        var count = 0;
        foreach (var template in templates.Values.Where(t => t.Tag is "Window" or "Cell"))
        {
            count++;
            try { Check(expander.Expand(template), template.Place, sprites, texts, faults); }
            catch (TemplateException e) { faults.Add(e.ToString()); }
        }
        return new($"{count} windows and cells", [.. faults]);
    }

    /// <param name="user">Where the window asks for what a part of the kit shows: there it is mended, not in the part.</param>
    static void Check(TemplateElement element, TemplatePlace user, HashSet<string> sprites, HashSet<int> texts, SortedSet<string> faults)
    {
        // What a part doesn't declare, it hands on with its place.
        user = element.Attributes.Find(a => a.Place.File == user.File)?.Place ?? (element.Place.File == user.File ? element.Place : user);
        foreach (var a in element.Attributes)
        {
            var missing = a.Name switch
            {
                "sprite" => a.Value.Length > 0 && !sprites.Contains(a.Value.Split('@')[0]) ? "sprite" : null,
                "text" => int.TryParse(a.Value, NumberStyles.None, CultureInfo.InvariantCulture, out var id) && !texts.Contains(id) ? "text" : null,
                "sound" => a.Value.Length > 0 && !Enum.IsDefined(typeof(SoundType), a.Value) ? "sound" : null,
                _ => null,
            };
            if (a.Name == "font" && float.TryParse(a.Value, CultureInfo.InvariantCulture, out var size) && size < GreatText && !textSizes.Contains(size))
                faults.Add($"{a.Place}: text of {a.Value} is none of the sizes {string.Join(", ", textSizes)}; see docs/look.md");
            if (missing is not null) faults.Add($"{user}: there is no {missing} {a.Value}{(a.Place.File == user.File ? "" : $" for {a.Place}")}");
        }
        foreach (var child in element.Children) Check(child, user, sprites, texts, faults);
    }
}

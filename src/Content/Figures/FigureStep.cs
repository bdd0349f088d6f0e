namespace Halvost.Content;

/// <summary>Checks the texts of figures and effects with the game's own readers and puts them beside the sprites.</summary>
public sealed class FigureStep : IContentStep
{
    public string Name => "figures";

    public StepResult Build(string content, string output)
    {
        var result = Check(content);
        if (result.Faults.Count > 0) return result;
        foreach (var folder in (string[])["figures", "effects"])
        {
            var to = Directory.CreateDirectory(Path.Combine(output, folder)).FullName;
            foreach (var file in Files(content, folder))
            {
                var copy = Path.Combine(to, Path.GetFileName(file));
                if (!File.Exists(copy) || File.ReadAllText(copy) != File.ReadAllText(file)) File.Copy(file, copy, true);
            }
        }
        return result;
    }

    public StepResult Check(string content)
    {
        var faults = new List<string>();
        var count = 0;
        foreach (var file in Files(content, "figures"))
        {
            count++;
            try
            {
                var figure = FigureData.Read($"content/figures/{Path.GetFileName(file)}", File.ReadAllText(file));
                var drawing = Path.Combine(content, "art", "figure", figure.Name + ".svg");
                var parts = File.Exists(drawing) ? FigureParts.Read($"content/art/figure/{figure.Name}.svg", File.ReadAllText(drawing)).Select(p => p.Name).ToList() : [];
                if (!parts.Exists(p => p.StartsWith($"figure/{figure.Name}/{figure.DefaultSkin}/", StringComparison.Ordinal)))
                    faults.Add($"content/figures/{Path.GetFileName(file)}: nothing is drawn for its skin {figure.DefaultSkin}");
                foreach (var slot in parts.Select(p => p.Split('/')[^1].Split('.')[0]).Distinct().Where(s => figure.SlotOf(s) < 0))
                    faults.Add($"content/art/figure/{figure.Name}.svg: the figure has no slot {slot}");
            }
            catch (Exception e) when (e is FigureError or FormatException) { faults.Add(e.Message); }
        }
        foreach (var file in Files(content, "effects"))
            try { Effects.Read($"content/effects/{Path.GetFileName(file)}", File.ReadAllText(file)); }
            catch (FormatException e) { faults.Add(e.Message); }
        return new($"{count} figures, {Effects.Names.Count} effects", faults);
    }

    static IEnumerable<string> Files(string content, string folder) =>
        Directory.Exists(Path.Combine(content, folder)) ? Directory.EnumerateFiles(Path.Combine(content, folder), "*.txt").Order(StringComparer.Ordinal) : [];
}

using Halvost.Engine;

namespace Halvost.Content;

/// <summary>Checks every figure of content/figures with the game's own reader and puts it beside the sprites.</summary>
public sealed class FigureStep : IContentStep
{
    public const string Folder = "figures";

    public string Name => "figures";

    public StepResult Build(string content, string output)
    {
        var result = Check(content);
        if (result.Faults.Count > 0) return result;
        var to = Directory.CreateDirectory(Path.Combine(output, Folder)).FullName;
        foreach (var file in Files(content))
        {
            var copy = Path.Combine(to, Path.GetFileName(file));
            if (!File.Exists(copy) || File.ReadAllText(copy) != File.ReadAllText(file)) File.Copy(file, copy, true);
        }
        return result;
    }

    public StepResult Check(string content)
    {
        var faults = new List<string>();
        var count = 0;
        foreach (var file in Files(content))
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
        return new($"{count} figures", faults);
    }

    static IEnumerable<string> Files(string content) =>
        Directory.Exists(Path.Combine(content, "figures")) ? Directory.EnumerateFiles(Path.Combine(content, "figures"), "*.txt").Order(StringComparer.Ordinal) : [];
}

using System.Text.RegularExpressions;
using Halvost.App;

namespace Halvost.Tests.UI;

/// <summary>A button without a handler does nothing, and a badge that nobody binds never shows; neither looks wrong.</summary>
public sealed partial class NamedElementsTests
{
    [GeneratedRegex("""<(?<tag>Btn|OBtn|\w*Button|RedPoint) [^>]*\b(name|list)="(?<name>\w+)["]""")]
    private static partial Regex Element { get; }

    [GeneratedRegex(@"\bm(O?Btn|RedPointComps)\w+")]
    private static partial Regex Property { get; }

    [Fact]
    public void CodeUsesEachButtonAndBadgeThatATemplateNames()
    {
        var sources = Files("src", "*.cs").Select(File.ReadAllText).ToList();
        var all = Used(sources);
        var idle = from file in Files(Path.Combine("content", "windows"), "*.xml")
                   let window = Path.GetFileNameWithoutExtension(file)
                   // Cells and parts are also used where nobody names them; what the gallery shows of the kit does nothing.
                   let used = window.StartsWith("UI", StringComparison.Ordinal) && Path.GetFileName(Path.GetDirectoryName(file)) != "gallery" ? Used(sources.Where(source => Regex.IsMatch(source, $@"\b{window}(Comps)?\b"))) : all
                   from line in File.ReadLines(file).Index()
                   from Match element in Element.Matches(line.Item)
                   let property = $"m{element.Groups["tag"].Value switch { "RedPoint" => "RedPointComps", "OBtn" => "OBtn", _ => "Btn" }}{element.Groups["name"].Value}"
                   where !used.Contains(property)
                   select $"{Path.GetRelativePath(GameFiles.Project!, file)}:{line.Index + 1}: no code of it uses {property}. Give it something to do there, or take its name away.";
        Assert.True(!idle.Any(), string.Join('\n', idle));

        static HashSet<string> Used(IEnumerable<string> sources) => [.. sources.SelectMany(source => Property.Matches(source)).Select(word => word.Value)];
    }

    static IEnumerable<string> Files(string folder, string pattern) => Directory.EnumerateFiles(Path.Combine(GameFiles.Project!, folder), pattern, SearchOption.AllDirectories);
}

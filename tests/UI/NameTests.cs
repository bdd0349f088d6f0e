using System.Text.RegularExpressions;
using Halvost.App;

namespace Halvost.Tests.UI;

/// <summary>Features name each other's windows in strings, which no compiler reads.</summary>
public partial class NameTests
{
    static readonly string project = GameFiles.Project!;

    /// <summary>Places of videos bear such names, too.</summary>
    static readonly HashSet<string> others = ["UIFlyChestAd"];

    [GeneratedRegex("\"(?:Halvost\\.UI\\.)?(UI[A-Z][A-Za-z0-9]+)")]
    private static partial Regex Quoted { get; }

    static bool IsBuilt(string window) => typeof(UIFloat).Assembly.GetType("Halvost.UI." + window) is not null;

    [Fact]
    public void EveryWindowThatIsNamedExists()
    {
        var unknown = new List<string>();
        var named = 0;
        UITemplates.Register();
        var templates = Templates.Source!.Names.ToHashSet();
        foreach (var folder in (string[])["src/Client", "src/App", "content/tables"])
            foreach (var file in Directory.EnumerateFiles(Path.Combine(project, folder), "*.cs", SearchOption.AllDirectories))
                foreach (var (index, line) in File.ReadLines(file).Index())
                    foreach (Match match in Quoted.Matches(line))
                    {
                        named++;
                        var name = match.Groups[1].Value;
                        if (!IsBuilt(name) && !others.Contains(name) && !templates.Contains(name)) unknown.Add($"{Path.GetRelativePath(project, file)}:{index + 1}: there is no window {name}");
                    }
        Assert.True(unknown.Count == 0, string.Join('\n', unknown));
        Assert.True(named > 50, "windows are named in another way now");
    }

    [Fact]
    public void WhatFliesFindsItsPlaceInOtherWindows()
    {
        GameEngine.Reset();
        UITemplates.Register();
        var sheet = new Node("sheet") { SizeDelta = new(720, 1280) };
        var lost = new List<string>();
        foreach (var destination in Enum.GetValues<UIFloat.DestinationType>())
            if (UIFloat.ElementOf(destination) is var (window, element) && IsBuilt(window) && Templates.Create(window, sheet).FindDeep(element) is null)
                lost.Add($"{destination}: {window} has no element {element}");
        Assert.True(lost.Count == 0, string.Join('\n', lost));
    }
}

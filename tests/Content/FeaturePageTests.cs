using System.Diagnostics;
using System.Text.RegularExpressions;
using Halvost.App;

namespace Halvost.Tests.Content;

/// <summary>Whoever does what docs/features.md says has a feature that can be played.</summary>
public sealed partial class FeaturePageTests(ITestOutputHelper output) : IDisposable
{
    const int SystemNames = 1_002_000, SystemWords = 1_002_100;

    static readonly string[] parts = ["src", "content", "tests", "tools"];

    readonly DirectoryInfo copy = Directory.CreateTempSubdirectory("feature");

    public void Dispose() => copy.Delete(recursive: true);

    [GeneratedRegex(@"^`(?<file>[^`]+)`\n\n```\w+\n(?<text>.*?)^```", RegexOptions.Multiline | RegexOptions.Singleline)]
    private static partial Regex NewFile { get; }

    [GeneratedRegex(@"^\| `(?<file>[^`]+)`(, `(?<part>\w+)`)? \| `(?<line>[^`]+)` \|$", RegexOptions.Multiline)]
    private static partial Regex NewLine { get; }

    [GeneratedRegex(@"(?<== )\d+")]
    private static partial Regex Number { get; }

    /// <summary>In a copy of the project, with a build of its own.</summary>
    [Fact, Trait("Kind", "slow")]
    public void WhatThePagePrintsCanBePlayed()
    {
        var project = GameFiles.Project!;
        foreach (var file in Directory.EnumerateFiles(project)) File.Copy(file, Path.Combine(copy.FullName, Path.GetFileName(file)));
        foreach (var part in parts) Copy(Path.Combine(project, part), Path.Combine(copy.FullName, part));
        // What it was made from is known by its content: only the new is made.
        GameFiles.Refresh();
        Copy(GameFiles.Package, Path.Combine(copy.FullName, ".build", "package"));

        var page = File.ReadAllText(Path.Combine(project, "docs", "features.md"));
        foreach (Match line in NewLine.Matches(page)) Add(line.Groups["line"].Value, line.Groups["file"].Value, line.Groups["part"].Value, ref page);
        foreach (Match file in NewFile.Matches(page))
        {
            var path = Path.Combine(copy.FullName, file.Groups["file"].Value);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, file.Groups["text"].Value);
        }
        Assert.Matches("^[2-9] passed, 0 failed$", Run(Path.Combine(copy.FullName, "test"), "cake").Split('\n')[^1]);
        Assert.Contains("tables: ", Run("dotnet", Path.Combine(copy.FullName, ".build", "bin", "App", "debug", "Content.dll"), "check", "tables"), StringComparison.Ordinal);
    }

    /// <summary>Below the last line that begins alike, with the next number.</summary>
    void Add(string line, string file, string part, ref string page)
    {
        var path = Path.Combine(copy.FullName, file);
        var lines = File.ReadAllLines(path).ToList();
        var first = part.Length > 0 ? lines.FindIndex(one => one.Contains($" {part} ", StringComparison.Ordinal)) : 0;
        var last = part.Length > 0 ? lines.FindIndex(first, one => one == "}") : lines.Count;
        var beginning = new Regex(@"^\s*" + Regex.Replace(Regex.Escape(line[..(line.IndexOfAny(['(', '=', '"']) + 1)]), @"\w*Cake\w*(\\\.\w+)?", @"[\w.]+"));
        var like = lines.FindLastIndex(last - 1, last - first, beginning.IsMatch);
        Assert.True(like >= 0, $"{file} has no line like {line}");
        if (Number.Match(line) is { Success: true } printed)
        {
            var next = int.Parse(Number.Match(lines[like]).Value, CultureInfo.InvariantCulture) + 1;
            line = Number.Replace(line, $"{next}");
            // Its words have its number.
            if (file.EndsWith("SystemUnLockType.cs", StringComparison.Ordinal))
                foreach (var range in (int[])[SystemNames, SystemWords]) page = page.Replace($"\n{range + int.Parse(printed.Value, CultureInfo.InvariantCulture)},", $"\n{range + next},");
        }
        lines.Insert(like + 1, line);
        File.WriteAllLines(path, lines);
    }

    string Run(string program, params string[] arguments)
    {
        var start = new ProcessStartInfo(program, arguments) { WorkingDirectory = copy.FullName, RedirectStandardOutput = true, RedirectStandardError = true };
        // It shares nothing with this run, and leaves no compiler behind.
        start.Environment.Remove("HALVOST_SHARE");
        (start.Environment["MSBUILDDISABLENODEREUSE"], start.Environment["UseSharedCompilation"]) = ("1", "false");
        using var work = Process.Start(start)!;
        var errors = work.StandardError.ReadToEndAsync();
        var text = work.StandardOutput.ReadToEnd().Trim();
        output.WriteLine($"{text}\n{errors.GetAwaiter().GetResult()}");
        work.WaitForExit();
        return text;
    }

    static void Copy(string from, string to)
    {
        Directory.CreateDirectory(to);
        foreach (var file in Directory.EnumerateFiles(from)) File.Copy(file, Path.Combine(to, Path.GetFileName(file)));
        foreach (var folder in Directory.EnumerateDirectories(from)) Copy(folder, Path.Combine(to, Path.GetFileName(folder)));
    }
}

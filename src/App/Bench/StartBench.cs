using System.Diagnostics;
using System.Text.RegularExpressions;

namespace Halvost.App;

/// <summary>The way from the process's first moment to the main page, in processes of their own.</summary>
static partial class StartBench
{
    const int Runs = 3;

    [GeneratedRegex(@"^(.+): (\d+) ms$", RegexOptions.Multiline)]
    private static partial Regex Line { get; }

    [Bench("start")]
    static void Stages()
    {
        GameFiles.Refresh();
        var folder = Directory.CreateTempSubdirectory("halvost").FullName;
        try
        {
            // The quietest run counts: whatever else the machine does only adds time.
            var best = Enumerable.Range(0, Runs).Select(_ => Run(folder)).MinBy(stages => stages.Find(s => s.Stage == "login window").At)!;
            foreach (var (stage, at) in best) Bench.Print($"start, {stage}", at, "ms");
        }
        finally { Directory.Delete(folder, true); }
    }

    static List<(string Stage, double At)> Run(string folder)
    {
        using var game = Process.Start(new ProcessStartInfo(Environment.ProcessPath!,
            [typeof(StartBench).Assembly.Location, "--save", Path.Combine(folder, "save"), "--times", "--enter", "--frames", "150"]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        var errors = game.StandardError.ReadToEndAsync();
        var text = game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        errors.GetAwaiter().GetResult();
        return [.. Line.Matches(text).Select(m => (m.Groups[1].Value, double.Parse(m.Groups[2].ValueSpan, CultureInfo.InvariantCulture)))];
    }
}

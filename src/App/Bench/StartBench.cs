using System.Diagnostics;
using System.Text.RegularExpressions;
using Cfg;
using Halvost.Server;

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
            var best = Enumerable.Range(0, Runs).Select(_ => Run(folder, "--enter")).MinBy(stages => At(stages, "login window"))!;
            foreach (var (stage, at) in best) Bench.Print($"start, {stage}", at, "ms");
        }
        finally { Directory.Delete(folder, true); }
    }

    /// <summary>From the tap on the title to the main page, for somebody who has come far.</summary>
    [Bench("login")]
    static void Logins()
    {
        const int stage = 136;
        GameFiles.Refresh();
        GameFiles.Open();
        var folder = Directory.CreateTempSubdirectory("halvost").FullName;
        try
        {
            Run(folder, "--enter");
            Open(world =>
            {
                world.Do(world.Find(Population.LastUid + 1)!, call =>
                {
                    var stages = call.Player.Data.StageData;
                    (stages.CurMainStageId, stages.MaxPassedStageIds[(int)StageType.Main]) = (stage + 1, stage);
                    world.Population.Arm(call.Player, stage);
                });
                world.Command("time +30d");
            });
            Run(folder, "--enter");
            Measure("login again", "0s");
            Measure("first login of a day", "1d");
            Measure("login after a month", "30d");
        }
        finally { Directory.Delete(folder, true); }

        void Measure(string name, string away)
        {
            // At once, and after a look at the title.
            foreach (var (look, words) in ((string, string)[])[("0", ", tapped at once"), ("1", "")])
                Bench.Print(name + words, Enumerable.Range(0, Runs).Min(_ =>
                {
                    Open(world => world.Command($"time +{away}"));
                    var stages = Run(folder, "--enter", look);
                    return At(stages, "main page") - At(stages, "tap");
                }), "ms");
        }

        void Open(Action<World> change)
        {
            using var world = new World(new() { Folder = Path.Combine(folder, "save", "world") });
            change(world);
        }
    }

    static double At(List<(string Stage, double At)> stages, string stage) => stages.Find(s => s.Stage == stage).At;

    static List<(string Stage, double At)> Run(string folder, params IEnumerable<string> options)
    {
        using var game = Process.Start(new ProcessStartInfo(Environment.ProcessPath!,
            [Path.Combine(AppContext.BaseDirectory, "game.dll"), "--save", Path.Combine(folder, "save"), "--times", "--frames", "300", .. options]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        var errors = game.StandardError.ReadToEndAsync();
        var text = game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        errors.GetAwaiter().GetResult();
        return [.. Line.Matches(text).Select(m => (m.Groups[1].Value, double.Parse(m.Groups[2].ValueSpan, CultureInfo.InvariantCulture)))];
    }
}

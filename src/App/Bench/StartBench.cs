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

    /// <summary>A screen for machines that have none.</summary>
    static readonly string[] screen = ["/usr/bin/xvfb-run", "-a", "-s", "-screen 0 1600x1400x24"];

    [Bench("start")]
    static void Stages()
    {
        GameFiles.Refresh();
        var isShown = Environment.GetEnvironmentVariable("DISPLAY") is not null;
        Measure(isShown ? "start with a window" : "start", []);
        if (!isShown && File.Exists(screen[0])) Measure("start with a window", screen);

        static void Measure(string name, string[] under)
        {
            var folder = Directory.CreateTempSubdirectory("halvost").FullName;
            try
            {
                var best = Tries("login window", () => Run(folder, ["--enter"], under)).MinBy(stages => At(stages, "login window"));
                foreach (var (stage, at) in best ?? []) Bench.Print($"{name}, {stage}", at, "ms");
            }
            finally { Directory.Delete(folder, true); }
        }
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
            Run(folder, ["--enter"]);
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
            Run(folder, ["--enter"]);
            Measure("login again", "0s");
            Measure("first login of a day", "1d");
            Measure("login after a month", "30d");
        }
        finally { Directory.Delete(folder, true); }

        void Measure(string name, string away)
        {
            // At once, and after a look at the title.
            foreach (var (look, words) in ((string, string)[])[("0", ", tapped at once"), ("1", "")])
                Bench.Print(name + words, Tries("main page", () =>
                {
                    Open(world =>
                    {
                        // He has a place in what runs, which has to be found anew.
                        world.Do(world.Find(Population.LastUid + 1)!, call => Contests.Reach(call.Player, RankActivity.TraitDamageRank, world.Clock.Now));
                        world.Command($"time +{away}");
                    });
                    return Run(folder, ["--enter", look]);
                }).Select(stages => At(stages, "main page") - At(stages, "tap")).DefaultIfEmpty(double.NaN).Min(), "ms");
        }

        void Open(Action<World> change)
        {
            using var world = new World(new() { Folder = Path.Combine(folder, "save", "world") });
            change(world);
        }
    }

    /// <summary>The runs that came to a stage. The quietest counts: whatever else the machine does only adds time.</summary>
    static IEnumerable<List<(string Stage, double At)>> Tries(string stage, Func<List<(string, double)>> run) =>
        Enumerable.Range(0, Runs).Select(_ => run()).Where(stages => At(stages, stage) > 0);

    static double At(List<(string Stage, double At)> stages, string stage) => stages.Find(s => s.Stage == stage).At;

    /// <param name="under">The command that starts the game; without it nothing stands between.</param>
    static List<(string Stage, double At)> Run(string folder, string[] options, params string[] under)
    {
        string[] words = [.. under, Environment.ProcessPath!, Path.Combine(AppContext.BaseDirectory, "game.dll"), "--save", Path.Combine(folder, "save"), "--times", "--frames", "300", .. options];
        using var game = Process.Start(new ProcessStartInfo(words[0], words[1..]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        var errors = game.StandardError.ReadToEndAsync();
        var text = game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        errors.GetAwaiter().GetResult();
        return [.. Line.Matches(text).Select(m => (m.Groups[1].Value, double.Parse(m.Groups[2].ValueSpan, CultureInfo.InvariantCulture)))];
    }
}

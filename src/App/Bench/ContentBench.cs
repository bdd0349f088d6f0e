using System.Diagnostics;

namespace Halvost.App;

static class ContentBench
{
    [Bench("content build")]
    static void Build()
    {
        var package = Directory.CreateTempSubdirectory("halvost").FullName;
        try
        {
            Run("content build, everything");
            Run("content build, nothing changed");
        }
        finally { Directory.Delete(package, true); }

        void Run(string name)
        {
            var start = Stopwatch.GetTimestamp();
            if (PackageBuild.Refresh(GameFiles.Project!, package) is { } fault) throw new InvalidOperationException(fault);
            Bench.Print(name, Stopwatch.GetElapsedTime(start).TotalSeconds, "s");
        }
    }
}

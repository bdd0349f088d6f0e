using System.Diagnostics;
using Cfg;

namespace Halvost.App;

static class TablesBench
{
    /// <summary>The game loads its tables once, before their code is compiled: so the first time is the one that counts.</summary>
    [Bench("tables")]
    static void Load()
    {
        var files = Tables.Files.ToDictionary(t => t.File, t => GameFiles.Table(t.File));
        foreach (var name in (string[])["tables, first load", "tables, loaded again"])
        {
            var start = Stopwatch.GetTimestamp();
            _ = new Tables(file => new TableByteReader(files[file]));
            Bench.Print(name, Stopwatch.GetElapsedTime(start).TotalMilliseconds, "ms");
        }
    }
}

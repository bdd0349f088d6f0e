namespace Halvost.App;

static class MemoryBench
{
    const int Rounds = 10;

    /// <summary>What an evening leaves behind: every window and scene is opened, drawn and closed ten times.</summary>
    [Bench("memory", IsAlone = true)]
    static void Windows()
    {
        GameEngine.Reset();
        Log.Level = LogLevel.Error;
        GameFiles.Open();
        using var studio = new Studio();
        double first = 0, most = 0;
        for (var round = 0; round < Rounds; round++)
        {
            foreach (var entry in GalleryEntry.All.Values)
            {
                var stage = GalleryStage.Open(entry, "en");
                Studio.Play(() => stage.IsSettled);
                studio.Draw();
                WindowManager.CloseAll();
                stage.Close();
                for (var i = 0; i < 30; i++) GameEngine.Step(0.1);
                most = Math.Max(most, Megabytes(Environment.WorkingSet));
            }
            if (round == 0) first = Megabytes(GC.GetTotalMemory(true));
        }
        Bench.Print("memory, every window opened ten times", most, "MB");
        Bench.Print("memory, growth since the first time", Megabytes(GC.GetTotalMemory(true)) - first, "MB");
    }

    static double Megabytes(long bytes) => bytes / (double)(1 << 20);
}

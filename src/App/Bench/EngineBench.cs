using System.Diagnostics;

namespace Halvost.App;

static class EngineBench
{
    static readonly DrawList list = new();

    static void Frame()
    {
        GameEngine.Step(1.0 / 60);
        GameEngine.Draw(list);
    }

    [Bench("empty frame")]
    static void Empty()
    {
        GameEngine.Reset();
        Bench.Time("empty frame", Frame, 2000);
    }

    [Bench("2000 moving sprites")]
    static void Sprites()
    {
        GameEngine.Reset();
        var stage = GalleryStage.Open(GalleryEntry.All["engine-sprites"], "en");
        Bench.Time("2000 moving sprites", Frame, 20);
        Bench.Print("2000 moving sprites, draw calls", list.Batches.Count, "calls");
        stage.Close();
    }

    /// <summary>The largest piece of new text that a window brings at once.</summary>
    [Bench("100 new glyphs")]
    static void Glyphs()
    {
        GameEngine.Reset();
        using var glyphs = new SkiaGlyphs();
        var best = double.MaxValue;
        for (var round = 0; round < 40; round++)
        {
            var start = Stopwatch.GetTimestamp();
            for (var i = 0; i < 50; i++)
                foreach (var outline in (ReadOnlySpan<float>)[0, 3])
                    glyphs.Raster(0x4e00 + round * 50 + i, FontWeight.Heavy, 28, outline);
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMicroseconds);
        }
        Bench.Print("100 new glyphs", best, "us");
    }
}

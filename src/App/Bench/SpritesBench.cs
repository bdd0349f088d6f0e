using System.Diagnostics;

namespace Halvost.App;

static class SpritesBench
{
    [Bench("sprites")]
    static void Open()
    {
        var file = Path.Combine(GameFiles.Package, "sprites.pack");
        foreach (var name in (string[])["sprites, first opening", "sprites, opened again"])
        {
            var opening = Stopwatch.GetTimestamp();
            SpritePack.Open(file).Dispose();
            Bench.Print(name, Stopwatch.GetElapsedTime(opening).TotalMilliseconds, "ms");
        }
        using var pack = SpritePack.Open(file);
        var sprites = pack.Sprites.Select(name => pack.Get(name)!.Pixels).ToList();
        var buffer = new byte[sprites.Max(s => s.Width * s.Height * 4)];
        var start = Stopwatch.GetTimestamp();
        foreach (var sprite in sprites) sprite.Read(buffer.AsSpan(0, sprite.Width * sprite.Height * 4));
        Bench.Print("sprites, pixels of one", Stopwatch.GetElapsedTime(start).TotalMicroseconds / sprites.Count, "us");
        Bench.Print("sprites", sprites.Count, "pictures");
    }
}

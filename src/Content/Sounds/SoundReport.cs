using SkiaSharp;

namespace Halvost.Content;

/// <summary>What ears would tell, for those who cannot listen now: loudness, peak, ends, and the spectrum over time.</summary>
public static class SoundReport
{
    const int Height = 128, Gap = 10, Label = 16;

    public static int Draw(string package, string prefix, string file)
    {
        using var pack = SoundPack.Open(package);
        var music = SoundFigures.Music(pack);
        var pictures = new List<(SoundFigures Figures, SKBitmap Picture)>();
        foreach (var record in pack.Records.Where(r => r.Name.StartsWith(prefix, StringComparison.Ordinal)))
        {
            var sound = SoundFigures.Read(pack, record);
            var figures = SoundFigures.Of(record.Name, sound, music);
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{figures}  ends {sound.Left[0]:0.000} {sound.Left[record.Frames - 1]:0.000}"));
            pictures.Add((figures, Paint(sound)));
        }
        foreach (var (rarity, least, most) in SoundFigures.Blows(pictures.Select(p => p.Figures)))
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{rarity} blows on a laptop: {least:0.0} to {most:0.0} dB"));
        if (pictures.Count == 0) return 1;
        const int width = 1500;
        float x = Gap, y = Gap;
        var places = new List<SKPoint>();
        foreach (var (_, picture) in pictures)
        {
            if (x + Math.Max(picture.Width, 230) > width - Gap) (x, y) = (Gap, y + Height + Label + Gap);
            places.Add(new(x, y));
            x += Math.Max(picture.Width, 230) + Gap;
        }
        using var surface = SKSurface.Create(new SKImageInfo(width, (int)(y + Height + Label + Gap)));
        surface.Canvas.Clear(new SKColor(0x20, 0x18, 0x38));
        using var font = new SKFont(SKTypeface.Default, 11);
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        for (var i = 0; i < pictures.Count; i++)
        {
            surface.Canvas.DrawBitmap(pictures[i].Picture, places[i], SKSamplingOptions.Default);
            surface.Canvas.DrawText($"{pictures[i].Figures}".Split("  laptop")[0], places[i].X, places[i].Y + Height + 12, SKTextAlign.Left, font, paint);
            pictures[i].Picture.Dispose();
        }
        using var png = surface.Snapshot().Encode(SKEncodedImageFormat.Png, 90);
        File.WriteAllBytes(file, png.Span);
        return 0;
    }

    /// <summary>Low tones at the bottom; each octave has the same height.</summary>
    static SKBitmap Paint(SoundBuffer sound)
    {
        var columns = Math.Clamp(sound.Frames * 200 / sound.Rate, 8, 1470);
        var picture = new SKBitmap(columns, Height);
        for (var c = 0; c < columns; c++)
        {
            var power = Spectrum.At(sound, (int)((long)sound.Frames * c / columns));
            for (var y = 0; y < Height; y++)
            {
                var hertz = 50 * Math.Pow(300, (double)y / Height);
                var bin = Math.Min(power.Length - 1, hertz * Spectrum.Window / sound.Rate);
                var (k, t) = ((int)bin, bin - (int)bin);
                var v = Math.Clamp((10 * Math.Log10((1 - t) * power[k] + t * power[Math.Min(k + 1, power.Length - 1)] + 1e-9) + 30) / 70, 0, 1);
                picture.SetPixel(c, Height - 1 - y, SKColor.FromHsl((float)(260 - 220 * v), 80, (float)(6 + 62 * v)));
            }
        }
        return picture;
    }
}

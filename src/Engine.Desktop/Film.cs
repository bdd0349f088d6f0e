using System.Globalization;
using SkiaSharp;

namespace Halvost.Engine.Desktop;

/// <summary>A series of pictures of what moves, one every third frame, and all of them small on one sheet.</summary>
public sealed class Film(Studio studio, string folder, int count) : IDisposable
{
    const int Every = 3, Columns = 8, Shrink = 3, Gap = 4;

    readonly int width = Screen.Width / Shrink + Gap, height = Screen.Height / Shrink + Gap;
    readonly SKSurface sheet = SKSurface.Create(new SKImageInfo((Screen.Width / Shrink + Gap) * Math.Min(count, Columns), (Screen.Height / Shrink + Gap) * ((count + Columns - 1) / Columns)));

    /// <summary>Steps the game and writes 000.png, 003.png and so on, named by frame, and sheet.png, which is read like a page.</summary>
    public void Take()
    {
        for (var i = 0; i < count; i++)
        {
            studio.Save(Path.Combine(folder, string.Create(CultureInfo.InvariantCulture, $"{i * Every:000}.png")));
            using var picture = SKImage.FromPixelCopy(new SKImageInfo(Screen.Width, Screen.Height, SKColorType.Rgba8888, SKAlphaType.Opaque), studio.Pixels);
            var (x, y) = (i % Columns * width, i / Columns * height);
            sheet.Canvas.DrawImage(picture, SKRect.Create(x, y, width - Gap, height - Gap), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            for (var step = 0; step < Every; step++) GameEngine.Step(1.0 / 60);
        }
        using var all = sheet.Snapshot();
        using var png = all.Encode(SKEncodedImageFormat.Png, 100);
        using var to = File.Create(Path.Combine(folder, "sheet.png"));
        png.SaveTo(to);
    }

    public void Dispose() => sheet.Dispose();
}

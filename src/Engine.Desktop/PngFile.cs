using SkiaSharp;

namespace Halvost.Engine.Desktop;

public static class PngFile
{
    /// <summary>Writes opaque RGBA rows, top row first.</summary>
    public static void Write(string file, ReadOnlySpan<byte> rgba, int width, int height)
    {
        using var image = SKImage.FromPixelCopy(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque), rgba);
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        if (Path.GetDirectoryName(Path.GetFullPath(file)) is { } folder) Directory.CreateDirectory(folder);
        using var to = File.Create(file);
        png.SaveTo(to);
    }
}

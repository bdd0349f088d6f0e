using System.Runtime.InteropServices;
using SkiaSharp;

namespace Halvost.Engine.Desktop;

/// <summary>
/// The machine's fonts. Glyphs are drawn from their outlines at their final size, fill and widened shape alike, so that
/// the two lie on each other exactly, and rest in the atlas until it starts anew.
/// </summary>
public sealed class SkiaGlyphs : IGlyphSource, IDisposable
{
    // Sizes and outlines are kept apart in quarters of a pixel: finer differences cannot be seen.
    const float Fineness = 4;
    const float Largest = 512;

    readonly record struct Key(int Rune, FontWeight Weight, short Size, short Outline);

    readonly TypeCase[] cases = [new(isHeavy: true), new(isHeavy: false)];
    readonly Dictionary<Key, GlyphImage> images = [];
    readonly SKPaint fill = new() { IsAntialias = true, Color = SKColors.White };
    readonly SKPaint wide = new() { IsAntialias = true, Color = SKColors.White, Style = SKPaintStyle.StrokeAndFill, StrokeJoin = SKStrokeJoin.Round };

    SKBitmap sheet = new(new SKImageInfo(256, 256, SKColorType.Alpha8));
    SKCanvas canvas;
    byte[] rgba = new byte[128 * 128 * 4];
    int generation = -1;

    public SkiaGlyphs() => canvas = new SKCanvas(sheet);

    public FontMetrics Font(FontWeight weight) => cases[(int)weight].Line;

    public GlyphMetrics Measure(int rune, FontWeight weight) => cases[(int)weight].Measure(rune);

    public GlyphImage Raster(int rune, FontWeight weight, float pixelSize, float outline)
    {
        if (generation != Atlas.Generation)
        {
            images.Clear();
            generation = Atlas.Generation;
        }
        var key = new Key(rune, weight, (short)(Math.Clamp(pixelSize, 1, Largest) * Fineness + 0.5f), (short)(Math.Clamp(outline, 0, Largest) * Fineness + 0.5f));
        if (images.TryGetValue(key, out var image)) return image;
        if (!Draw(key, out image)) return default;
        return images[key] = image;
    }

    /// <summary>False when the atlas has no room in this frame.</summary>
    bool Draw(Key key, out GlyphImage image)
    {
        image = default;
        float size = key.Size / Fineness, outline = key.Outline / Fineness;
        using var path = cases[(int)key.Weight].Outline(key.Rune, size, out var widening);
        if (path is null || path.IsEmpty) return true;
        outline += widening;
        var bounds = path.TightBounds;
        int left = (int)MathF.Floor(bounds.Left - outline), top = (int)MathF.Floor(bounds.Top - outline);
        int width = (int)MathF.Ceiling(bounds.Right + outline) - left, height = (int)MathF.Ceiling(bounds.Bottom + outline) - top;
        if (width <= 0 || height <= 0) return true;
        Reserve(width, height);

        canvas.Clear();
        canvas.Save();
        canvas.Translate(-left, -top);
        wide.StrokeWidth = outline * 2;
        canvas.DrawPath(path, outline > 0 ? wide : fill);
        canvas.Restore();

        var pixels = sheet.GetPixelSpan();
        var to = MemoryMarshal.Cast<byte, uint>(rgba.AsSpan());
        for (var y = 0; y < height; y++)
        {
            var row = pixels.Slice(y * sheet.RowBytes, width);
            for (var x = 0; x < width; x++) to[y * width + x] = row[x] * 0x01010101u;
        }
        var region = Atlas.Add(width, height, rgba.AsSpan(0, width * height * 4));
        image = new(region, left, top, width, height);
        return !region.IsEmpty;
    }

    void Reserve(int width, int height)
    {
        if (rgba.Length < width * height * 4) rgba = new byte[width * height * 4];
        if (sheet.Width >= width && sheet.Height >= height) return;
        canvas.Dispose();
        var info = new SKImageInfo(Math.Max(sheet.Width, width), Math.Max(sheet.Height, height), SKColorType.Alpha8);
        sheet.Dispose();
        sheet = new(info);
        canvas = new(sheet);
    }

    public void Dispose()
    {
        canvas.Dispose();
        sheet.Dispose();
        fill.Dispose();
        wide.Dispose();
        foreach (var c in cases) c.Dispose();
    }
}

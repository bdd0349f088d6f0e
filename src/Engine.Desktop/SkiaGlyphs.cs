using System.Runtime.InteropServices;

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
    readonly GlyphPainter painter = new();
    byte[] rgba = new byte[128 * 128 * 4];
    int generation = -1;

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
        if (!painter.Draw(path, outline))
        {
            using var merged = path.Simplify();
            if (merged is null || !painter.Draw(merged, outline)) Log.Debug($"U+{key.Rune:X4} has parts that lie over each other.");
        }
        int width = painter.Width, height = painter.Height;
        if (width == 0) return true;
        if (rgba.Length < width * height * 4) rgba = new byte[width * height * 4];
        painter.Read(MemoryMarshal.Cast<byte, uint>(rgba.AsSpan()), outline);
        var region = Atlas.Add(width, height, rgba.AsSpan(0, width * height * 4));
        image = new(region, painter.Left, painter.Top, width, height);
        return !region.IsEmpty;
    }

    public void Dispose()
    {
        foreach (var c in cases) c.Dispose();
    }
}

namespace Halvost.Engine;

public enum FontWeight : byte { Heavy, Regular }

/// <summary>A glyph in fractions of the type size.</summary>
public readonly record struct GlyphMetrics(float Advance, bool Exists);

/// <summary>Line measures in fractions of the type size; both positive.</summary>
public readonly record struct FontMetrics(float Ascent, float Descent);

/// <summary>
/// A glyph as it lies in the atlas. Offsets are pixels from the pen (x right, y down from the baseline) to the
/// upper left corner of the picture.
/// </summary>
public readonly record struct GlyphImage(TextureRegion Region, float OffsetX, float OffsetY, int Width, int Height);

/// <summary>
/// The fonts of the machine. Glyphs are white shapes, rasterised at their final pixel size: the fill alone when
/// <c>outline</c> is 0, else the fill widened by that many pixels on each side, to be drawn beneath in the ink colour.
/// </summary>
public interface IGlyphSource
{
    FontMetrics Font(FontWeight weight);
    GlyphMetrics Measure(int rune, FontWeight weight);
    GlyphImage Raster(int rune, FontWeight weight, float pixelSize, float outline);
}

/// <summary>Type without pictures, for runs without a screen or fonts: wide runes are square, others half as wide.</summary>
public sealed class SilentGlyphs : IGlyphSource
{
    public FontMetrics Font(FontWeight weight) => new(0.88f, 0.24f);
    public GlyphMetrics Measure(int rune, FontWeight weight) => new(rune >= 0x1100 ? 1 : 0.55f, true);
    public GlyphImage Raster(int rune, FontWeight weight, float pixelSize, float outline) => default;
}

public static class Glyphs
{
    public static IGlyphSource Source { get; set; } = new SilentGlyphs();
}

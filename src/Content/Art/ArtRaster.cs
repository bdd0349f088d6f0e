using System.Runtime.InteropServices;
using SkiaSharp;
using Svg.Skia;

namespace Halvost.Content;

public sealed record ArtSprite(string Name, SpriteRecord Record, byte[] Pixels);

/// <summary>Turns SVG text into the pixels of a sprite.</summary>
public static class ArtRaster
{
    public const int PixelsPerUnit = 2;

    /// <summary>The atlas halves pictures up to three times; edges on this grid stay where they are.</summary>
    const int Grid = 8;

    public static ArtSprite Draw(ArtPicture picture, ArtLibrary library, ulong source)
    {
        var size = picture.Size;
        var border = picture.Border;
        var sliced = border != default;
        if (sliced && (border.X + border.Z > size.X || border.Y + border.W > size.Y))
            throw new FormatException($"{picture.File}: the border is larger than the picture");

        int width = (int)MathF.Ceiling(size.X * PixelsPerUnit), height = (int)MathF.Ceiling(size.Y * PixelsPerUnit);
        int wide = RoundUp(width), high = RoundUp(height);
        if (sliced && (wide != width || high != height))
            throw new FormatException($"{picture.File}: a picture with a border needs sides that are multiples of {Grid / PixelsPerUnit}");

        using var svg = new SKSvg();
        var drawing = svg.FromSvg(library.Complete(picture.Svg)) ?? throw new FormatException($"{picture.File}: nothing to draw");
        using var bitmap = new SKBitmap(new SKImageInfo(wide, high, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear(SKColors.Transparent);
            canvas.ClipRect(new SKRect(0, 0, width, height));
            canvas.Scale(PixelsPerUnit);
            canvas.DrawPicture(drawing);
        }
        var pixels = MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
        var box = sliced ? new SKRectI(0, 0, wide, high) : Trim(pixels, wide, high);
        var rgba = new byte[box.Width * box.Height * 4];
        for (var y = 0; y < box.Height; y++)
            MemoryMarshal.AsBytes(pixels.Slice((box.Top + y) * wide + box.Left, box.Width)).CopyTo(rgba.AsSpan(y * box.Width * 4));

        const float unit = PixelsPerUnit;
        var trim = new RectF(box.Left / unit, size.Y - box.Bottom / unit, box.Width / unit, box.Height / unit);
        var (whole, half) = (PixelCode.Pack(rgba, box.Width), PixelCode.Pack(PixelCode.Halve(rgba, box.Width, box.Height), box.Width / 2));
        return new(picture.Name, new()
        {
            Size = size, Trim = trim, Border = border, Pivot = picture.Pivot, Width = box.Width, Height = box.Height,
            Source = source, Sum = SpritePack.Checksum(whole), Length = whole.Length, HalfSum = SpritePack.Checksum(half), HalfLength = half.Length,
        }, [.. whole, .. half]);
    }

    /// <summary>The smallest box on the grid that holds everything visible; a blank picture keeps one grid cell.</summary>
    public static SKRectI Trim(ReadOnlySpan<uint> pixels, int width, int height)
    {
        int left = width, right = 0, top = height, bottom = 0;
        for (var y = 0; y < height; y++)
        {
            var row = pixels.Slice(y * width, width);
            var first = row.IndexOfAnyExcept(0u);
            if (first < 0) continue;
            top = Math.Min(top, y);
            bottom = y + 1;
            left = Math.Min(left, first);
            right = Math.Max(right, row.LastIndexOfAnyExcept(0u) + 1);
        }
        // One empty pixel around, where there is room: without it a turned picture has steps for an edge.
        return bottom == 0 ? new(0, 0, Math.Min(Grid, width), Math.Min(Grid, height))
            : new(Math.Max(0, left - 1) / Grid * Grid, Math.Max(0, top - 1) / Grid * Grid, RoundUp(Math.Min(width, right + 1)), RoundUp(Math.Min(height, bottom + 1)));
    }

    static int RoundUp(int pixels) => (pixels + Grid - 1) / Grid * Grid;
}

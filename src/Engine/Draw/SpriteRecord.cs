using System.IO.Compression;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Halvost.Engine;

/// <summary>One line of a sprite package's index. It lies in the file as it lies in memory, so that opening copies one block.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
public readonly record struct SpriteRecord
{
    /// <summary>Canvas units, with the transparent edge that was cut away.</summary>
    public Vector2 Size { get; init; }

    /// <summary>The part that has pixels, in units from the lower left corner.</summary>
    public RectF Trim { get; init; }

    /// <summary>Left, bottom, right, top in units.</summary>
    public Vector4 Border { get; init; }

    public Vector2 Pivot { get; init; }

    public int Width { get; init; }
    public int Height { get; init; }

    /// <summary>Hash of what the picture was made from; the builder keeps what has not changed.</summary>
    public ulong Source { get; init; }

    /// <summary>Checksum of the packed pixels.</summary>
    public ulong Sum { get; init; }

    /// <summary>Where the packed pixels start in the file.</summary>
    public long Offset { get; init; }

    public int Length { get; init; }

    /// <summary>Behind them lies the picture at half its size, which most windows show.</summary>
    public int HalfLength { get; init; }

    public ulong HalfSum { get; init; }
}

/// <summary>
/// Premultiplied RGBA rows, each stored as its difference to the row above, then deflated: the vertical gradients of
/// the art become runs, and undoing it is one vector addition per row.
/// </summary>
public static class PixelCode
{
    public static byte[] Pack(ReadOnlySpan<byte> rgba, int width)
    {
        var stride = width * 4;
        var difference = rgba.ToArray();
        for (var i = difference.Length - 1; i >= stride; i--) difference[i] -= rgba[i - stride];
        var to = new MemoryStream();
        using (var zip = new DeflateStream(to, CompressionLevel.Optimal, true)) zip.Write(difference);
        return to.ToArray();
    }

    public static byte[] Halve(ReadOnlySpan<byte> rgba, int width, int height)
    {
        var half = new byte[(width >> 1) * (height >> 1) * 4];
        var halver = new PixelHalver(width, 1, half);
        for (var y = 0; y < height; y++) halver.Add(rgba.Slice(y * width * 4, width * 4));
        return half;
    }

    /// <summary>Fills <paramref name="rgba"/> exactly, or throws <see cref="InvalidDataException"/>.</summary>
    public static void Unpack(Stream packed, Span<byte> rgba, int width)
    {
        using (var zip = new DeflateStream(packed, CompressionMode.Decompress))
        {
            if (zip.ReadAtLeast(rgba, rgba.Length, false) < rgba.Length) throw new InvalidDataException("fewer pixels than its size says");
        }
        var stride = width * 4;
        for (var y = stride; y < rgba.Length; y += stride) Add(rgba.Slice(y, stride), rgba.Slice(y - stride, stride));
    }

    /// <summary>The same picture, smaller, without ever holding the whole of it.</summary>
    public static void Unpack(Stream packed, Span<byte> rgba, int width, int height, int halvings)
    {
        using var zip = new DeflateStream(packed, CompressionMode.Decompress);
        var stride = width * 4;
        byte[] row = new byte[stride], above = new byte[stride];
        var halver = new PixelHalver(width, halvings, rgba);
        for (var y = 0; y < height; y++)
        {
            if (zip.ReadAtLeast(row, stride, false) < stride) throw new InvalidDataException("fewer pixels than its size says");
            Add(row, above);
            halver.Add(row);
            (row, above) = (above, row);
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Add(Span<byte> row, ReadOnlySpan<byte> above)
    {
        var i = 0;
        for (; i <= row.Length - Vector<byte>.Count; i += Vector<byte>.Count)
            (new Vector<byte>(row[i..]) + new Vector<byte>(above[i..])).CopyTo(row[i..]);
        for (; i < row.Length; i++) row[i] += above[i];
    }
}

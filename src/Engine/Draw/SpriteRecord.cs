using System.IO.Compression;
using System.Numerics;

namespace Halvost.Engine;

/// <summary>One line of a sprite package's index. Reader and builder share it, so that they cannot disagree.</summary>
/// <param name="Size">Canvas units, with the transparent edge that was cut away.</param>
/// <param name="Trim">The part that has pixels, in units from the lower left corner.</param>
/// <param name="Border">Left, bottom, right, top in units.</param>
/// <param name="Source">Hash of what the picture was made from; the builder keeps what has not changed.</param>
/// <param name="Sum">Checksum of the packed pixels.</param>
/// <param name="Offset">Where the packed pixels start in the file.</param>
public readonly record struct SpriteRecord(
    string Name, Vector2 Size, RectF Trim, Vector4 Border, Vector2 Pivot, int Width, int Height, ulong Source, ulong Sum, long Offset, int Length)
{
    public void Write(BinaryWriter to)
    {
        to.Write(Name);
        foreach (var number in (ReadOnlySpan<float>)[Size.X, Size.Y, Trim.X, Trim.Y, Trim.Width, Trim.Height,
            Border.X, Border.Y, Border.Z, Border.W, Pivot.X, Pivot.Y]) to.Write(number);
        to.Write((ushort)Width);
        to.Write((ushort)Height);
        to.Write(Source);
        to.Write(Sum);
        to.Write(Offset);
        to.Write(Length);
    }

    public static SpriteRecord Read(BinaryReader from)
    {
        var name = from.ReadString();
        Span<float> n = stackalloc float[12];
        for (var i = 0; i < n.Length; i++) n[i] = from.ReadSingle();
        return new(name, new(n[0], n[1]), new(n[2], n[3], n[4], n[5]), new(n[6], n[7], n[8], n[9]), new(n[10], n[11]),
            from.ReadUInt16(), from.ReadUInt16(), from.ReadUInt64(), from.ReadUInt64(), from.ReadInt64(), from.ReadInt32());
    }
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
        using (var zip = new DeflateStream(to, CompressionLevel.SmallestSize, true)) zip.Write(difference);
        return to.ToArray();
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

    static void Add(Span<byte> row, ReadOnlySpan<byte> above)
    {
        var i = 0;
        for (; i <= row.Length - Vector<byte>.Count; i += Vector<byte>.Count)
            (new Vector<byte>(row[i..]) + new Vector<byte>(above[i..])).CopyTo(row[i..]);
        for (; i < row.Length; i++) row[i] += above[i];
    }
}

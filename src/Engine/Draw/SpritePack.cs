using System.Buffers;
using System.Buffers.Binary;
using System.Security.Cryptography;
using Microsoft.Win32.SafeHandles;

namespace Halvost.Engine;

/// <summary>
/// All pictures of the game in one file. Opening reads the index alone; a sprite's pixels are read when it is first
/// drawn. Any sprite "x" is also there as "x@gray" (locked, used up) and "x@white" (its shape, for flashes).
/// </summary>
public sealed class SpritePack : IDisposable
{
    public const ulong Magic = 0x3230_6572_7469_7053; // "Sprite02"

    readonly string file;
    readonly SafeFileHandle? handle;
    readonly ReadOnlyMemory<byte> block;
    readonly Dictionary<string, int> names;
    readonly Sprite?[] sprites;
    readonly Dictionary<string, Sprite> derived = [];

    SpritePack(string file, SafeFileHandle? handle, ReadOnlyMemory<byte> block)
    {
        (this.file, this.handle, this.block) = (file, handle, block);
        Total = handle is null ? block.Length : RandomAccess.GetLength(handle);
        try
        {
            var head = new BinaryReader(new MemoryStream(Bytes(0, 20)));
            if (head.ReadUInt64() != Magic) throw new InvalidDataException("not a sprite package of this version");
            var (length, sum) = (head.ReadInt32(), head.ReadUInt64());
            var bytes = Bytes(20, length);
            if (Checksum(bytes) != sum) throw new InvalidDataException("its index is damaged");
            var index = new BinaryReader(new MemoryStream(bytes));
            var records = new SpriteRecord[index.ReadInt32()];
            var others = index.ReadInt32();
            names = new(records.Length + others, StringComparer.Ordinal);
            sprites = new Sprite?[records.Length];
            for (var i = 0; i < records.Length; i++)
            {
                records[i] = SpriteRecord.Read(index);
                names.Add(records[i].Name, i);
                if (records[i].Offset + records[i].Length > Total) throw new InvalidDataException("it ends too early");
            }
            for (var i = 0; i < others; i++) names.Add(index.ReadString(), index.ReadInt32());
            Records = records;
        }
        catch (Exception e) when (e is InvalidDataException or IOException or ArgumentException or OverflowException or FormatException)
        {
            handle?.Dispose();
            throw Damaged(e);
        }
    }

    /// <summary>Only the index is read; the file stays open for the pixels.</summary>
    public static SpritePack Open(string path) => new(path, File.OpenHandle(path, options: FileOptions.RandomAccess), default);

    /// <param name="name">What an error calls it.</param>
    public static SpritePack Open(ReadOnlyMemory<byte> bytes, string name) => new(name, null, bytes);

    long Total { get; }

    public IReadOnlyList<SpriteRecord> Records { get; }

    /// <summary>Every name that <see cref="Get"/> knows, second names of the same picture included.</summary>
    public IReadOnlyCollection<string> Names => names.Keys;

    /// <summary>The sprite of that name, always the same object; null when there is none.</summary>
    public Sprite? Get(string name)
    {
        if (names.TryGetValue(name, out var i)) return sprites[i] ??= Make(i);
        if (derived.TryGetValue(name, out var made)) return made;
        var at = name.LastIndexOf('@');
        if (at < 0 || !names.ContainsKey(name[..at])) return null;
        PixelTint? tint = name[at..] switch { "@gray" => PixelTint.Gray, "@white" => PixelTint.White, _ => null };
        return tint is { } t ? derived[name] = Derive(Get(name[..at])!, name, t) : null;
    }

    /// <summary>The packed pixels as they are in the file, for the builder to move unopened; null when damaged.</summary>
    public byte[]? Packed(in SpriteRecord record)
    {
        var bytes = Bytes(record.Offset, record.Length);
        return Checksum(bytes) == record.Sum ? bytes : null;
    }

    public static ulong Checksum(ReadOnlySpan<byte> bytes) => BinaryPrimitives.ReadUInt64LittleEndian(SHA256.HashData(bytes));

    public void Dispose() => handle?.Dispose();

    Sprite Make(int i)
    {
        var r = Records[i];
        var sprite = new Sprite(r.Name, r.Size, new PackedPixels(this, i)) { Trim = r.Trim, Border = r.Border, Pivot = r.Pivot };
        // What has a border is a frame or a button, and those do not flash.
        if (r.Border == default) sprite.Silhouette = derived[r.Name + "@white"] = Derive(sprite, r.Name + "@white", PixelTint.White);
        return sprite;
    }

    static Sprite Derive(Sprite from, string name, PixelTint tint) =>
        new(name, from.Size, new TintedPixels(from.Pixels, tint)) { Trim = from.Trim, Border = from.Border, Pivot = from.Pivot };

    internal void Read(int i, Span<byte> rgba)
    {
        var r = Records[i];
        var buffer = ArrayPool<byte>.Shared.Rent(r.Length);
        try
        {
            Fill(r.Offset, buffer.AsSpan(0, r.Length));
            if (Checksum(buffer.AsSpan(0, r.Length)) != r.Sum) throw new InvalidDataException("its pixels are damaged");
            PixelCode.Unpack(new MemoryStream(buffer, 0, r.Length), rgba[..(r.Width * r.Height * 4)], r.Width);
        }
        catch (Exception e) when (e is InvalidDataException or IOException) { throw Damaged(e, r.Name); }
        finally { ArrayPool<byte>.Shared.Return(buffer); }
    }

    byte[] Bytes(long offset, int length)
    {
        if (length < 0 || offset < 0 || offset + length > Total)
            throw new InvalidDataException("it ends too early");
        var bytes = new byte[length];
        Fill(offset, bytes);
        return bytes;
    }

    void Fill(long offset, Span<byte> to)
    {
        if (handle is null)
        {
            block.Span.Slice((int)offset, to.Length).CopyTo(to);
            return;
        }
        while (to.Length > 0)
        {
            var read = RandomAccess.Read(handle, to, offset);
            if (read == 0) throw new InvalidDataException("it ends too early");
            to = to[read..];
            offset += read;
        }
    }

    InvalidDataException Damaged(Exception why, string? sprite = null) =>
        new($"The sprite package {file} cannot be used{(sprite is null ? "" : $" (sprite {sprite})")}: {why.Message}. Build the content again.", why);
}

sealed class PackedPixels(SpritePack pack, int index) : IPixelSource
{
    public int Width => pack.Records[index].Width;
    public int Height => pack.Records[index].Height;
    public void Read(Span<byte> rgba) => pack.Read(index, rgba);
}

enum PixelTint { Gray, White }

/// <summary>Another sprite's pixels without their colours.</summary>
sealed class TintedPixels(IPixelSource from, PixelTint tint) : IPixelSource
{
    public int Width => from.Width;
    public int Height => from.Height;

    public void Read(Span<byte> rgba)
    {
        from.Read(rgba);
        for (var i = 0; i < Width * Height * 4; i += 4)
        {
            var a = rgba[i + 3];
            if (tint == PixelTint.White) { rgba[i] = rgba[i + 1] = rgba[i + 2] = a; continue; }
            // Towards a cool middle grey, so that ink stays darkest and locked things step back.
            var light = (rgba[i] * 77 + rgba[i + 1] * 150 + rgba[i + 2] * 29) >> 8;
            light = (light * 200 + a * 24) >> 8;
            (rgba[i], rgba[i + 1], rgba[i + 2]) = ((byte)(light * 246 >> 8), (byte)(light * 240 >> 8), (byte)light);
        }
    }
}

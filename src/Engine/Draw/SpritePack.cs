using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using Microsoft.Win32.SafeHandles;

namespace Halvost.Engine;

/// <summary>
/// All pictures of the game in one file. Opening reads the index alone; a sprite's pixels are read when it is first
/// drawn. Any sprite "x" is also there as "x@gray" (locked, used up) and "x@white" (its shape, for flashes).
/// </summary>
public sealed class SpritePack : IDisposable
{
    public const ulong Magic = 0x3530_6572_7469_7053; // "Sprite05"

    public const int HeadLength = 20;

    readonly string file;
    readonly SafeFileHandle? handle;
    readonly ReadOnlyMemory<byte> block;
    readonly SpriteRecord[] records;
    readonly Dictionary<string, int> names;
    readonly Sprite?[] sprites;
    readonly Dictionary<string, Sprite> derived = [];

    SpritePack(string file, SafeFileHandle? handle, ReadOnlyMemory<byte> block)
    {
        (this.file, this.handle, this.block) = (file, handle, block);
        Total = handle is null ? block.Length : RandomAccess.GetLength(handle);
        try
        {
            var head = Bytes(0, HeadLength);
            if (BinaryPrimitives.ReadUInt64LittleEndian(head) != Magic) throw new InvalidDataException("not a sprite package of this version");
            var index = Bytes(HeadLength, BinaryPrimitives.ReadInt32LittleEndian(head.AsSpan(16)));
            if (Checksum(index) != BinaryPrimitives.ReadUInt64LittleEndian(head.AsSpan(8))) throw new InvalidDataException("its index is damaged");

            // Two counts, the records, then which record each second name means, then all names.
            var (count, others) = (BinaryPrimitives.ReadInt32LittleEndian(index), BinaryPrimitives.ReadInt32LittleEndian(index.AsSpan(4)));
            var end = 8 + count * Unsafe.SizeOf<SpriteRecord>();
            records = MemoryMarshal.Cast<byte, SpriteRecord>(index.AsSpan(8..end)).ToArray();
            var second = MemoryMarshal.Cast<byte, int>(index.AsSpan(end, others * sizeof(int)));
            var all = Encoding.UTF8.GetString(index.AsSpan(end + others * sizeof(int))).Split('\n');
            names = new(all.Length, StringComparer.Ordinal);
            sprites = new Sprite?[count];
            Sprites = new ArraySegment<string>(all, 0, count);
            for (var i = 0; i < count + others; i++) names.Add(all[i], i < count ? i : second[i - count]);
            foreach (ref readonly var record in records.AsSpan())
                if (record.Offset + record.Length + record.HalfLength > Total) throw new InvalidDataException("it ends too early");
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

    /// <summary>The names of all sprites, in the order of their records.</summary>
    public IReadOnlyList<string> Sprites { get; }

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

    public SpriteRecord? Find(string name) => names.TryGetValue(name, out var i) ? records[i] : null;

    /// <summary>The packed pixels as they are in the file, for the builder to move unopened; null when damaged.</summary>
    public byte[]? Packed(in SpriteRecord record)
    {
        var bytes = Bytes(record.Offset, record.Length + record.HalfLength);
        return Checksum(bytes.AsSpan(0, record.Length)) == record.Sum && Checksum(bytes.AsSpan(record.Length)) == record.HalfSum ? bytes : null;
    }

    /// <summary>Finds damage and changes, not forgery. Of our own, because a library's first call costs as much as the whole opening.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static ulong Checksum(ReadOnlySpan<byte> bytes)
    {
        var sum = (ulong)bytes.Length * 0x9E37_79B9_7F4A_7C15 + 1;
        for (; bytes.Length >= 8; bytes = bytes[8..]) sum = Mix(sum ^ BinaryPrimitives.ReadUInt64LittleEndian(bytes));
        foreach (var b in bytes) sum = Mix(sum ^ b);
        return sum;

        static ulong Mix(ulong x)
        {
            x *= 0xD6E8_FEB8_6659_FD93;
            return x ^ (x >> 32);
        }
    }

    public void Dispose() => handle?.Dispose();

    Sprite Make(int i)
    {
        ref readonly var r = ref records[i];
        var name = Sprites[i];
        var sprite = new Sprite(name, r.Size, new PackedPixels(this, i, r.Width, r.Height)) { Trim = r.Trim, Border = r.Border, Pivot = r.Pivot };
        // What has a border is a frame or a button, and those do not flash.
        if (r.Border == default) sprite.Silhouette = Derive(sprite, name + "@fill", PixelTint.Fill);
        return sprite;
    }

    static Sprite Derive(Sprite from, string name, PixelTint tint) =>
        new(name, from.Size, new TintedPixels(from.Pixels, tint)) { Trim = from.Trim, Border = from.Border, Pivot = from.Pivot };

    internal void Read(int i, Span<byte> rgba, int halvings)
    {
        var r = records[i];
        var (at, length, sum, width, height) = halvings == 0 ? (r.Offset, r.Length, r.Sum, r.Width, r.Height) : (r.Offset + r.Length, r.HalfLength, r.HalfSum, r.Width >> 1, r.Height >> 1);
        using var buffer = new Scratch(length);
        try
        {
            Fill(at, buffer.Span);
            if (Checksum(buffer.Span) != sum) throw new InvalidDataException("its pixels are damaged");
            using var packed = buffer.Open();
            if (halvings <= 1) PixelCode.Unpack(packed, rgba[..(width * height * 4)], width);
            else PixelCode.Unpack(packed, rgba, width, height, halvings - 1);
        }
        catch (Exception e) when (e is InvalidDataException or IOException) { throw Damaged(e, Sprites[i]); }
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

sealed class PackedPixels(SpritePack pack, int index, int width, int height) : IPixelSource
{
    public int Width { get; } = width;
    public int Height { get; } = height;
    public void Read(Span<byte> rgba) => pack.Read(index, rgba, 0);
    public void Read(Span<byte> rgba, int halvings) => pack.Read(index, rgba, halvings);
}

enum PixelTint { Gray, White, Fill }

/// <summary>Another sprite's pixels without their colours.</summary>
sealed class TintedPixels(IPixelSource from, PixelTint tint) : IPixelSource
{
    public int Width => from.Width;
    public int Height => from.Height;

    public void Read(Span<byte> rgba) => Read(rgba, 0);

    public void Read(Span<byte> rgba, int halvings)
    {
        from.Read(rgba, halvings);
        Tint(rgba[..((Width >> halvings) * (Height >> halvings) * 4)]);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void Tint(Span<byte> rgba)
    {
        for (var i = 0; i < rgba.Length; i += 4)
        {
            var a = rgba[i + 3];
            if (tint == PixelTint.White) { rgba[i] = rgba[i + 1] = rgba[i + 2] = a; continue; }
            if (tint == PixelTint.Fill)
            {
                // White as well, but not where the outline is: ink has no strong colour. The slope keeps its edges smooth.
                var inside = Math.Max(rgba[i], Math.Max(rgba[i + 1], rgba[i + 2])) - a / 3;
                rgba[i] = rgba[i + 1] = rgba[i + 2] = rgba[i + 3] = (byte)Math.Clamp(inside * 3, 0, a);
                continue;
            }
            // Towards a cool middle grey, so that ink stays darkest and locked things step back.
            var light = (rgba[i] * 77 + rgba[i + 1] * 150 + rgba[i + 2] * 29) >> 8;
            light = (light * 200 + a * 24) >> 8;
            (rgba[i], rgba[i + 1], rgba[i + 2]) = ((byte)(light * 240 >> 8), (byte)(light * 230 >> 8), (byte)light);
        }
    }
}

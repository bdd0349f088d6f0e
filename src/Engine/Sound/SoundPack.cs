using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Halvost.Engine;

/// <summary>One sound of the package. The source tells the builder whether it must be made again.</summary>
public readonly record struct SoundRecord(string Name, int Rate, int Channels, int Frames, long Offset, ulong Sum, ulong Source)
{
    public int Bytes => Frames * Channels * sizeof(short);

    public static SoundRecord Read(BinaryReader from) => new(from.ReadString(), from.ReadInt32(), from.ReadInt32(), from.ReadInt32(),
        from.ReadInt64(), from.ReadUInt64(), from.ReadUInt64());

    public void Write(BinaryWriter to)
    {
        to.Write(Name);
        to.Write(Rate);
        to.Write(Channels);
        to.Write(Frames);
        to.Write(Offset);
        to.Write(Sum);
        to.Write(Source);
    }
}

/// <summary>All sounds of the game in one file. Opening reads the index alone; a sound is read when it first plays.</summary>
public sealed class SoundPack : IDisposable
{
    public const ulong Magic = 0x3130_2064_6E75_6F53; // "Sound 01"

    readonly string file;
    readonly SafeFileHandle handle;
    readonly Dictionary<string, Takes> clips = new(StringComparer.Ordinal);

    /// <summary>All that plays under one name: "Step", "Step/2" and "Step/3", one after the other.</summary>
    sealed class Takes
    {
        public readonly List<SoundClip> All = [];
        int played;

        public SoundClip Next() => All[played++ % All.Count];
    }

    SoundPack(string path)
    {
        file = path;
        handle = File.OpenHandle(path, options: FileOptions.RandomAccess);
        try
        {
            var length = RandomAccess.GetLength(handle);
            var head = new BinaryReader(new MemoryStream(Bytes(0, 20)));
            if (head.ReadUInt64() != Magic) throw new InvalidDataException("not a sound package of this version");
            var (size, sum) = (head.ReadInt32(), head.ReadUInt64());
            var index = Bytes(20, size);
            if (SpritePack.Checksum(index) != sum) throw new InvalidDataException("its index is damaged");
            var from = new BinaryReader(new MemoryStream(index));
            var records = new SoundRecord[from.ReadInt32()];
            for (var i = 0; i < records.Length; i++)
            {
                var r = records[i] = SoundRecord.Read(from);
                if (r.Rate <= 0 || r.Channels is not (1 or 2) || r.Frames < 0 || r.Offset + r.Bytes > length) throw new InvalidDataException($"{r.Name} lies outside of it");
                var name = r.Name.Split('/')[0];
                if (!clips.TryGetValue(name, out var takes)) clips.Add(name, takes = new());
                takes.All.Add(new(r.Name, r.Rate, r.Channels, r.Frames, () => Samples(r)));
            }
            Records = records;
        }
        catch (Exception e) when (e is InvalidDataException or IOException or ArgumentException or OverflowException)
        {
            handle.Dispose();
            throw new InvalidDataException($"The sound package {path} cannot be used: {e.Message}. Build the content again.", e);
        }
    }

    public static SoundPack Open(string path) => new(path);

    public IReadOnlyList<SoundRecord> Records { get; }

    /// <summary>By its name or by a path whose file name it is ("Assets/Res/Sound/CommonTouch.mp3").</summary>
    public SoundClip? Get(string path) =>
        (clips.GetValueOrDefault(path) ?? clips.GetValueOrDefault(Path.GetFileNameWithoutExtension(path)))?.Next();

    /// <summary>The samples as they are in the file.</summary>
    public byte[] Packed(in SoundRecord record)
    {
        var bytes = new byte[record.Bytes];
        Read(record, bytes);
        return bytes;
    }

    // Without a detour through bytes: the music is as large as everything else together.
    short[] Samples(in SoundRecord record)
    {
        var samples = new short[record.Bytes / sizeof(short)];
        Read(record, MemoryMarshal.AsBytes(samples.AsSpan()));
        return samples;
    }

    void Read(in SoundRecord record, Span<byte> into)
    {
        Fill(into, record.Offset);
        if (SpritePack.Checksum(into) != record.Sum) throw new InvalidDataException($"{file} is damaged. Build the content again.");
    }

    public void Dispose() => handle.Dispose();

    byte[] Bytes(long offset, int length)
    {
        if (length < 0 || length > RandomAccess.GetLength(handle)) throw new InvalidDataException("it ends too early");
        var bytes = new byte[length];
        Fill(bytes, offset);
        return bytes;
    }

    void Fill(Span<byte> bytes, long offset)
    {
        for (var done = 0; done < bytes.Length;)
        {
            var read = RandomAccess.Read(handle, bytes[done..], offset + done);
            if (read == 0) throw new InvalidDataException("it ends too early");
            done += read;
        }
    }
}

using System.Security.Cryptography;

namespace Halvost.Engine;

public sealed class SilentClipboard : IClipboard
{
    public string Text { get; set; } = "";
}

public sealed class MemoryFiles : IFileStore
{
    readonly SortedDictionary<string, byte[]> files = new(StringComparer.Ordinal);

    public string Place => "memory";

    public byte[]? Read(string name) => files.TryGetValue(FileNames.Check(name), out var content) ? [.. content] : null;
    public void Write(string name, ReadOnlySpan<byte> content) => files[FileNames.Check(name)] = content.ToArray();
    public void Append(string name, ReadOnlySpan<byte> content) => Write(name, [.. Read(name) ?? [], .. content]);
    public bool Delete(string name) => files.Remove(FileNames.Check(name));

    public void Move(string name, string to)
    {
        if (Read(name) is not { } content) return;
        Write(to, content);
        Delete(name);
    }

    public IReadOnlyList<string> List(string folder = "") => [.. files.Keys.Where(n => FileNames.IsUnder(n, folder))];
    public void Flush() { }
}

/// <summary>Moves with the engine's steps only, from a start of one's choice.</summary>
public sealed class StepClock : IClock
{
    /// <summary>Changed later, it is a clock that somebody sets, or a machine whose uptime stood still in its sleep.</summary>
    public DateTime Start { get; set; } = new(2025, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>Seconds that have passed without a frame, as in a sleep under Windows or while the process was stopped.</summary>
    public double Skipped { get; set; }

    public DateTime UtcNow => Start.AddSeconds(Uptime);
    public double Uptime => Time.UnscaledNow + Skipped;
    public TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Utc;
}

public sealed class SilentDevice : IDevice
{
    public string Language { get; set; } = "en";
}

public sealed class MemoryKeys : IKeyStore
{
    readonly Dictionary<string, byte[]> keys = [];

    public byte[] Get(string name)
    {
        lock (keys) return keys.TryGetValue(name, out var key) ? key : keys[name] = RandomNumberGenerator.GetBytes(32);
    }
}

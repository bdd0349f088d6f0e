namespace Halvost.Engine;

/// <summary>
/// The services of the outside. Every one starts as its silent twin, so that the whole game runs in a test;
/// the launcher puts the real ones in their place.
/// </summary>
public static class Platform
{
    public static IClipboard Clipboard { get; set; } = null!;
    public static IFileStore Files { get; set; } = null!;
    public static IClock Clock { get; set; } = null!;
    public static IDevice Device { get; set; } = null!;
    public static IKeyStore Keys { get; set; } = null!;

    static Platform() => UseSilent();

    /// <summary>Puts fresh silent twins in place: an empty clipboard, an empty save folder in memory, a clock that only steps move.</summary>
    public static void UseSilent()
    {
        Clipboard = new SilentClipboard();
        Files = new MemoryFiles();
        Clock = new StepClock();
        Device = new SilentDevice();
        Keys = new MemoryKeys();
    }

    public static void Reset() => UseSilent();
}

public interface IClipboard
{
    string Text { get; set; }
}

/// <summary>The save folder. Names are relative with "/" between folders; a name that leads outside is refused.</summary>
public interface IFileStore
{
    /// <summary>Where the files are, for messages to the player.</summary>
    string Place { get; }

    /// <summary>Null when there is no such file.</summary>
    byte[]? Read(string name);

    /// <summary>
    /// Replaces the file whole: after a crash either the old or the new content is there.
    /// May return before the disk has it; <see cref="Flush"/> waits for that.
    /// </summary>
    void Write(string name, ReadOnlySpan<byte> content);

    /// <summary>Adds to the end, for logs: after a crash the last of it may be missing.</summary>
    void Append(string name, ReadOnlySpan<byte> content);

    bool Delete(string name);

    /// <summary>Gives a file another name. After a crash it has one of the two.</summary>
    void Move(string name, string to);

    /// <summary>Names under a folder and its subfolders, in ordinal order; all of them for "".</summary>
    IReadOnlyList<string> List(string folder = "");

    /// <summary>Returns once everything written is safe on the disk.</summary>
    void Flush();
}

public interface IClock
{
    /// <summary>The device's clock, which the player may set.</summary>
    DateTime UtcNow { get; }

    /// <summary>Seconds since the start, untouched by changes of the device's clock.</summary>
    double Uptime { get; }

    /// <summary>Of the device, for the few times that are shown in the player's own zone.</summary>
    TimeZoneInfo Zone { get; }
}

public interface IDevice
{
    /// <summary>Language tag such as "zh-CN"; "en" when unknown.</summary>
    string Language { get; }
}

/// <summary>Keys that encrypt secrets of the save folder, kept apart from it where the system can.</summary>
public interface IKeyStore
{
    /// <summary>256 bits, made at the first call for a name and the same ever after. Callable from every thread.</summary>
    byte[] Get(string name);
}

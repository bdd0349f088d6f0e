namespace Cfg;

/// <summary>Tells whether a package of content is as new as what it is made from.</summary>
public static class PackageStamp
{
    public static string Of(string package) => Path.Combine(package, ".built");

    /// <param name="began">What is saved during the work counts as changed the next time.</param>
    public static void Set(string package, DateTime began)
    {
        File.WriteAllBytes(Of(package), []);
        File.SetLastWriteTimeUtc(Of(package), began);
    }

    /// <summary>Before the work: two starts at once would write the same files.</summary>
    public static FileStream Wait(string package)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(package)!);
        var file = package + ".lock";
        if (FileLock.Take(file, TimeSpan.Zero) is { } free) return free;
        Console.Error.WriteLine("Waiting for another start that makes pictures, sounds and tables.");
        return FileLock.Take(file, TimeSpan.MaxValue)!;
    }

    /// <param name="sources">Folders count with all that they hold.</param>
    public static bool IsNew(string package, params IEnumerable<string> sources) => new FileInfo(Of(package)) is { Exists: true } stamp && !sources.Any(source => IsYounger(source, stamp.LastWriteTimeUtc));

    /// <summary>Folders themselves, too: they change when a file is taken away.</summary>
    static bool IsYounger(string source, DateTime than) => File.GetLastWriteTimeUtc(source) > than
        || Directory.Exists(source) && new DirectoryInfo(source).EnumerateFileSystemInfos("*", SearchOption.AllDirectories).Any(file => file.LastWriteTimeUtc > than);
}

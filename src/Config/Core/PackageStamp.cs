namespace Cfg;

/// <summary>Tells whether a package of content is as new as what it is made from, and whose turn it is to make it.</summary>
public static class PackageStamp
{
    public static string Of(string package) => Path.Combine(package, ".built");

    /// <param name="began">What is saved during the work counts as changed the next time.</param>
    public static void Set(string package, DateTime began)
    {
        File.WriteAllBytes(Of(package), []);
        File.SetLastWriteTimeUtc(Of(package), began);
    }

    /// <summary>Before the work: two starts at once would write the same files. Null when nothing is left to do.</summary>
    public static FileStream? TakeTurn(string package, params string[] sources)
    {
        if (IsNew(package, sources)) return null;
        Directory.CreateDirectory(Path.GetDirectoryName(package)!);
        var file = package + ".lock";
        var turn = FileLock.Take(file, TimeSpan.Zero);
        if (turn is null)
        {
            Console.Error.WriteLine("Waiting for another start that makes pictures, sounds and tables.");
            turn = FileLock.Take(file, TimeSpan.MaxValue)!;
        }
        if (!IsNew(package, sources))
        {
            if (!File.Exists(Of(package))) Console.Error.WriteLine("Making pictures, sounds and tables; the first time takes a minute.");
            return turn;
        }
        turn.Dispose();
        return null;
    }

    /// <param name="sources">Folders count with all that they hold.</param>
    static bool IsNew(string package, string[] sources) => new FileInfo(Of(package)) is { Exists: true } stamp && !Array.Exists(sources, source => IsYounger(source, stamp.LastWriteTimeUtc));

    /// <summary>Folders themselves, too: they change when a file is taken away.</summary>
    static bool IsYounger(string source, DateTime than) => File.GetLastWriteTimeUtc(source) > than
        || Directory.Exists(source) && new DirectoryInfo(source).EnumerateFileSystemInfos("*", SearchOption.AllDirectories).Any(file => file.LastWriteTimeUtc > than);
}

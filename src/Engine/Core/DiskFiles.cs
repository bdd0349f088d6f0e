namespace Halvost.Engine;

/// <summary>A folder on the disk.</summary>
public sealed class DiskFiles(string folder) : IFileStore
{
    const string Unfinished = ".part";

    public string Place { get; } = Path.GetFullPath(folder);

    public byte[]? Read(string name)
    {
        try { return File.ReadAllBytes(Find(name)); }
        catch (FileNotFoundException) { return null; }
        catch (DirectoryNotFoundException) { return null; }
    }

    public void Write(string name, ReadOnlySpan<byte> content)
    {
        var path = Find(name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using (var file = new FileStream(path + Unfinished, FileMode.Create, FileAccess.Write, FileShare.None, 1))
        {
            file.Write(content);
            // Without it the rename may reach the disk before the content does.
            file.Flush(flushToDisk: true);
        }
        File.Move(path + Unfinished, path, overwrite: true);
    }

    public bool Delete(string name)
    {
        var path = Find(name);
        if (!File.Exists(path))
            return false;
        File.Delete(path);
        return true;
    }

    public IReadOnlyList<string> List(string folder = "")
    {
        if (!Directory.Exists(Place))
            return [];
        return [.. Directory.EnumerateFiles(Place, "*", SearchOption.AllDirectories)
            .Select(p => Path.GetRelativePath(Place, p).Replace('\\', '/'))
            .Where(n => !n.EndsWith(Unfinished, StringComparison.Ordinal) && FileNames.IsUnder(n, folder))
            .Order(StringComparer.Ordinal)];
    }

    public void Flush() { }

    string Find(string name) => Path.Combine(Place, FileNames.Check(name));
}

static class FileNames
{
    public static string Check(string name)
    {
        var isSound = name.Length > 0 && !Path.IsPathRooted(name) && !name.Contains('\\') && !name.Contains(':') && !name.Contains('\0')
            && name.Split('/').All(p => p is not ("" or "." or ".."));
        return isSound ? name : throw new ArgumentException($"\"{name}\" is no name of a file in the save folder.", nameof(name));
    }

    public static bool IsUnder(string name, string folder) =>
        folder.Length == 0 || name.Length > folder.Length && name[folder.Length] == '/' && name.StartsWith(folder, StringComparison.Ordinal);
}

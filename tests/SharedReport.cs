using System.Text.Json;

namespace Halvost.Tests;

/// <summary>
/// Figures that cases find out in several processes, told together: whoever ends later tells it again with his own added.
/// `./test NAME` shows what was told last.
/// </summary>
static class SharedReport
{
    public static void Add<T>(string name, string part, T figures, Func<IReadOnlyList<T>, string> tell)
    {
        var folder = SharedRun.Folder ?? Directory.CreateTempSubdirectory("report").FullName;
        using var hold = FileLock.Take(Path.Combine(folder, name + ".lock"), TimeSpan.FromSeconds(30));
        File.WriteAllText(Path.Combine(folder, $"{name}.{part}.json"), JsonSerializer.Serialize(figures));
        var all = Directory.GetFiles(folder, name + ".*.json").Order(StringComparer.Ordinal).Select(file => JsonSerializer.Deserialize<T>(File.ReadAllText(file))!);
        File.WriteAllText(Path.Combine(folder, name + ".report"), tell([.. all]));
    }
}

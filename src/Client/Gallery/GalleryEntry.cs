using System.Reflection;

namespace Halvost.Game;

/// <summary>
/// Marks a static method that shows a window or scene in a prepared state. It lives in a class whose name ends with
/// "Gallery", takes the <see cref="GalleryStage"/> and may be async; the picture is taken once it has returned.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class GalleryEntryAttribute(string name) : Attribute
{
    public string Name => name;

    /// <summary>Game time between the prepared state and the picture, for what moves into place.</summary>
    public double Seconds { get; init; } = 0.05;
}

public sealed record GalleryEntry(string Name, double Seconds, Func<GalleryStage, Task> Show)
{
    static readonly Lazy<SortedDictionary<string, GalleryEntry>> all = new(Find);

    /// <summary>Every entry, by name.</summary>
    public static IReadOnlyDictionary<string, GalleryEntry> All => all.Value;

    static SortedDictionary<string, GalleryEntry> Find()
    {
        var found = new SortedDictionary<string, GalleryEntry>(StringComparer.Ordinal);
        foreach (var type in typeof(GalleryEntry).Assembly.GetTypes())
        {
            if (!type.Name.EndsWith("Gallery", StringComparison.Ordinal)) continue;
            foreach (var method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
                if (method.GetCustomAttribute<GalleryEntryAttribute>() is { } mark)
                    found.Add(mark.Name, new(mark.Name, mark.Seconds, Opener(method)));
        }
        return found;
    }

    static Func<GalleryStage, Task> Opener(MethodInfo method)
    {
        if (method.ReturnType == typeof(Task)) return method.CreateDelegate<Func<GalleryStage, Task>>();
        var show = method.CreateDelegate<Action<GalleryStage>>();
        return stage =>
        {
            show(stage);
            return Task.CompletedTask;
        };
    }
}

using Cfg;
using Halvost.Engine;
using Halvost.UI;

namespace Halvost.App;

/// <summary>Where the built content lies: beside the project it was built from.</summary>
static class GameFiles
{
    static readonly string? project = FindProject();

    static string? FindProject()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = at.Parent)
            if (File.Exists(Path.Combine(at.FullName, "Halvost.slnx"))) return at.FullName;
        return null;
    }

    public static string Package => project is null ? Path.Combine(AppContext.BaseDirectory, "package") : Path.Combine(project, ".build", "package");

    /// <summary>Where the game is saved unless told otherwise: in the project's folder, or with the user's other data.</summary>
    public static string Save => project is null
        ? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "halvost")
        : Path.Combine(project, "save");

    /// <summary>Keys lie apart from the saves that they lock.</summary>
    public static string Keys => Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData), "halvost", "keys");

    public static ReadOnlyMemory<byte> Table(string name) => File.ReadAllBytes(Path.Combine(Package, "tables", name + ".bytes"));

    /// <summary>Builds what changed. Before the window opens: the first time takes a while.</summary>
    public static void Refresh()
    {
        if (project is not null && PackageBuild.Refresh(project, Package) is { } fault) Log.Error($"The content could not be built:\n{fault}");
    }

    /// <summary>Gives the game its pictures, sounds and tables. Client and server read the same tables.</summary>
    public static void Open()
    {
        var sprites = Path.Combine(Package, "sprites.pack");
        if (File.Exists(sprites)) Templates.Sprites = SpritePack.Open(sprites).Get;
        else Log.Error("There are no pictures yet: build the content.");
        Figures.Sprites = Templates.Sprites;
        Figures.Source = Figure;
        var effects = Path.Combine(Package, "effects");
        if (Directory.Exists(effects))
            foreach (var file in Directory.EnumerateFiles(effects).Order(StringComparer.Ordinal))
                try { Effects.Read(file, File.ReadAllText(file)); }
                catch (FormatException e) { Log.Error(e.Message); }
        var sounds = Path.Combine(Package, "sounds.pack");
        if (File.Exists(sounds)) Sound.Clips = SoundPack.Open(sounds).Get;
        else Log.Error("There are no sounds yet: build the content.");
        try { TableMgr.Load(Table); }
        catch (TableLoadError e) { Log.Exception(e); }
    }

    // A few kilobytes each: read at once, so that a figure shows in the frame that asks for it.
    static ValueTask<string?> Figure(string name)
    {
        var file = Path.Combine(Package, "figures", name + ".txt");
        return new(File.Exists(file) ? File.ReadAllText(file) : null);
    }

    /// <summary>Shows window templates as they are saved.</summary>
    public static void WatchTemplates()
    {
        if (project is not null && Path.Combine(project, "content", "windows") is var folder && Directory.Exists(folder)) UITemplates.Watch(folder);
    }
}

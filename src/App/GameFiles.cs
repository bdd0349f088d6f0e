using Cfg;
using Halvost.UI;

namespace Halvost.App;

/// <summary>Where the built content lies: beside the project it was built from.</summary>
static class GameFiles
{
    /// <summary>What a packed game brings with it.</summary>
    static readonly string packed = Path.Combine(AppContext.BaseDirectory, "package");

    /// <summary>The folder that holds everything; null for a packed game, wherever it lies.</summary>
    public static string? Project { get; } = Directory.Exists(packed) ? null : FindProject();

    static string? FindProject()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = at.Parent)
            if (File.Exists(Path.Combine(at.FullName, "Halvost.slnx"))) return at.FullName;
        return null;
    }

    public static string Package => Project is null ? packed : Path.Combine(Project, ".build", "package");

    /// <summary>Where the game is saved unless told otherwise: in the project's folder, or with the user's other data.</summary>
    public static string Save => Project is null
        ? Path.Combine(Own(Environment.SpecialFolder.LocalApplicationData), "halvost")
        : Path.Combine(Project, "save");

    /// <summary>Keys lie apart from the saves that they lock.</summary>
    public static string Keys => Path.Combine(Own(Environment.SpecialFolder.ApplicationData), "halvost", "keys");

    /// <summary>Also where it does not exist yet: without a name the files would land in the folder of the start.</summary>
    static string Own(Environment.SpecialFolder folder) => Environment.GetFolderPath(folder, Environment.SpecialFolderOption.DoNotVerify);

    public static ReadOnlyMemory<byte> Table(string name) => File.ReadAllBytes(Path.Combine(Package, "tables", name + ".bytes"));

    /// <summary>Builds what changed. Before the window opens: the first time takes a while.</summary>
    /// <exception cref="ContentFault">Going on with older content would hide what is wrong, or fail somewhere else.</exception>
    public static void Refresh()
    {
        if (Project is not null && PackageBuild.Refresh(Project, Package) is { } fault) throw new ContentFault(fault);
    }

    /// <summary>Has the next start make the content anew.</summary>
    public static void Renew()
    {
        if (Project is not null) PackageBuild.Forget(Package);
    }

    /// <summary>Takes the content as it is: for pictures, measurements and tests, which start without the game's own check.</summary>
    public static void Open()
    {
        if (!Directory.Exists(Package))
        {
            Log.Error("There is no content yet: build it.");
            return;
        }
        var package = ContentPackage.Default = ContentPackage.Simulate(Package);
        GameContent.Open(package);
        try { TableMgr.Load(Table); }
        catch (Exception e) when (e is TableLoadError or FileNotFoundException) { Log.Exception(e); }
    }

    /// <summary>Shows window templates as they are saved.</summary>
    public static void WatchTemplates()
    {
        if (Project is not null && Path.Combine(Project, "content", "windows") is var folder && Directory.Exists(folder)) UITemplates.Watch(folder);
    }
}

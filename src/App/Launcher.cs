using Halvost.Engine;
using Halvost.Engine.Desktop;
using Halvost.Game;
using Halvost.UI;

namespace Halvost.App;

/// <summary>Puts the window, the game and the local world together.</summary>
static class Launcher
{
    public static int Run(Options options)
    {
        if (options.IsStudio) return DrawEntry(options);
        using var host = new DesktopHost(new DesktopOptions
        {
            Width = options.Size.Width,
            Height = options.Size.Height,
            Frames = options.Frames,
            Picture = options.Shot,
            Speed = options.Speed,
        });
        GameFiles.Open();
        SceneView.DrawSides = ScreenSides.Draw;
        GameFiles.WatchTemplates();
        var entry = options.Gallery is { Length: > 0 } ? Find(options.Gallery) : null;
        if (entry is null && options.Gallery is { Length: > 0 }) return 2;
        Browse(host, entry, options.Language ?? "en");
        host.Run();
        return 0;
    }

    /// <summary>Shows an entry of the gallery, or the list of all.</summary>
    static void Browse(DesktopHost host, GalleryEntry? entry, string language)
    {
        void Go(GalleryEntry? to) => host.Restart(() => Browse(host, to, language));
        if (entry is null)
        {
            GalleryList.Show(Go);
            return;
        }
        GalleryStage.Open(entry, language);
        GalleryList.Listen(entry, Go);
    }

    static GalleryEntry? Find(string? name)
    {
        if (string.IsNullOrEmpty(name)) name = GalleryEntry.All.Keys.First();
        if (GalleryEntry.All.TryGetValue(name, out var entry)) return entry;
        Console.Error.WriteLine($"The gallery has no \"{name}\"; ./shot --list names all.");
        return null;
    }

    static int DrawEntry(Options options)
    {
        if (Find(options.Gallery) is not { } entry) return 2;
        using var studio = options.Size.Width > 0 ? new Studio(options.Size.Width, options.Size.Height) : new Studio();
        GameFiles.Open();
        SceneView.DrawSides = ScreenSides.Draw;
        var stage = GalleryStage.Open(entry, options.Language ?? "en");
        var isReady = Studio.Play(() => stage.IsSettled);
        if (!isReady) Log.Error($"{entry.Name} takes too long to get ready.");
        if (options.Shot is { } file) studio.Save(file);
        return isReady && !stage.HasFailed ? 0 : 1;
    }
}

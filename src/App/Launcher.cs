using Halvost.Engine;
using Halvost.Engine.Desktop;
using Halvost.Game;

namespace Halvost.App;

/// <summary>Puts the window, the game and the local world together.</summary>
static class Launcher
{
    // Game time after which a gallery entry that is still loading is given up.
    const double Patience = 30;

    public static int Run(Options options)
    {
        using var host = new DesktopHost(new DesktopOptions
        {
            Width = options.Size.Width,
            Height = options.Size.Height,
            Frames = options.Frames,
            Picture = options.Shot,
            IsStudio = options.IsStudio,
            Speed = options.Speed,
        });
        GameFiles.Open();
        return ShowGallery(host, options);
    }

    static int ShowGallery(DesktopHost host, Options options)
    {
        var name = options.Gallery is { Length: > 0 } asked ? asked : GalleryEntry.All.Keys.First();
        if (!GalleryEntry.All.TryGetValue(name, out var entry))
        {
            Console.Error.WriteLine($"The gallery has no \"{name}\"; ./shot --list names all.");
            return 2;
        }
        if (!options.IsStudio) GameFiles.WatchTemplates();
        var stage = GalleryStage.Open(entry, options.Language ?? "en");
        if (!options.IsStudio)
        {
            host.Run();
            return 0;
        }
        host.Run(() => stage.IsSettled || Time.UnscaledNow > Patience);
        if (!stage.IsSettled) Log.Error($"{name} was not ready after {Patience} seconds.");
        return stage.IsSettled && !stage.HasFailed ? 0 : 1;
    }
}

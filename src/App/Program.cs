using Halvost.App;

if (args.Contains("--help") || args.Contains("-h"))
{
    Console.Out.WriteLine(Options.Usage);
    return 0;
}

// A run that ends by itself has nobody to close a box.
var isWatched = !args.Any(word => word is "--frames" or "--shot");
Options options;
try { options = Options.Parse(args); }
catch (FormatException e)
{
    LastWords.Tell($"{e.Message}\n{Options.Usage}", e.Message, isWatched);
    return 2;
}

if (options.ListsGallery)
{
    foreach (var name in GalleryEntry.All.Keys) Console.Out.WriteLine(name);
    return 0;
}

try
{
    if (options.Bench is not { } filter) return Launcher.Run(options);
    GameFiles.Refresh();
    if (Bench.Run(filter)) return 0;
    Console.Error.WriteLine($"No measurement is called \"{filter}\".");
    return 2;
}
catch (ContentFault e)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
catch (PlatformNotSupportedException e)
{
    LastWords.Tell($"{e.Message}\nWithout a display the game can draw a picture of itself: ./play --frames 120 --shot FILE", e.Message, isWatched);
    return 1;
}
catch (Exception e)
{
    LastWords.Tell($"{e}", LastWords.Of(e), isWatched);
    return 1;
}

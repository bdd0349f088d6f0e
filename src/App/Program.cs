using Halvost.App;

if (args.Contains("--help") || args.Contains("-h"))
{
    Console.Out.WriteLine(Options.Usage);
    return 0;
}

Options options;
try { options = Options.Parse(args); }
catch (FormatException e)
{
    Console.Error.WriteLine($"{e.Message}\n{Options.Usage}");
    return 2;
}

if (options.ListsGallery)
{
    foreach (var name in GalleryEntry.All.Keys) Console.Out.WriteLine(name);
    return 0;
}

if (options.Bench is { } filter)
{
    GameFiles.Refresh();
    if (Bench.Run(filter)) return 0;
    Console.Error.WriteLine($"No measurement is called \"{filter}\".");
    return 2;
}

try
{
    return Launcher.Run(options);
}
catch (PlatformNotSupportedException e)
{
    Console.Error.WriteLine($"{e.Message}\nWithout a display the game can draw a picture of itself: ./play --frames 120 --shot FILE");
    return 1;
}

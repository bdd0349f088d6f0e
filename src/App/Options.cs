namespace Halvost.App;

/// <summary>What the command line asks for.</summary>
sealed record Options
{
    // ./play --help takes it from here, without a build.
    public const string Usage = """
        usage: play [OPTION]...
          --save DIR           plays in another save folder
          --lang zh|en|ko      speaks that language until another is chosen in the game
          --size WxH           opens the window in that size, in pixels
          --server HOST:PORT   plays on another server than the game's own
          --content URL        takes newer content from a content server

        To try things out:
          --enter [SECONDS]    leaves the title by itself, at once or after some time
          --speed X            lets time pass X times as fast
          --gallery [NAME]     shows all windows and scenes, each in a prepared state
          --dev                shows a battle alone, without a login
          --times              prints when each stage of the start is over
          --frames N           ends by itself after N frames, and then needs no display
          --shot FILE          saves the last frame as a picture
        """;

    public long Frames { get; private set; }
    public string? Shot { get; private set; }

    /// <summary>How many pictures of a moving gallery entry <see cref="Shot"/>, then a folder, gets.</summary>
    public int Film { get; private set; }

    public string? Save { get; private set; }
    public string? Language { get; private set; }
    public double Speed { get; private set; } = 1;

    /// <summary>Another server than the game's own.</summary>
    public (string Host, int Port)? Server { get; private set; }

    /// <summary>The content server's address; none for a game that plays what came with it.</summary>
    public string? Content { get; private set; }

    /// <summary>Seconds after which the game starts from the login window by itself; null waits for the tap.</summary>
    public double? Enter { get; private set; }

    public (int Width, int Height) Size { get; private set; }

    /// <summary>The entry to show; "" for the list of all.</summary>
    public string? Gallery { get; private set; }

    /// <summary>Draws the gallery entry without a display and ends.</summary>
    public bool IsStudio { get; private set; }

    /// <summary>Ends on a battle scene alone instead of logging in.</summary>
    public bool IsDeveloper { get; private set; }

    /// <summary>Prints when each stage of the start is over.</summary>
    public bool Times { get; private set; }

    public bool ListsGallery { get; private set; }

    /// <summary>Which measurements to run; "" for all.</summary>
    public string? Bench { get; private set; }

    /// <exception cref="FormatException">The message says what is wrong.</exception>
    public static Options Parse(string[] args)
    {
        var o = new Options();
        for (var i = 0; i < args.Length; i++)
        {
            var name = args[i];
            string Value() => ++i < args.Length ? args[i] : throw new FormatException($"{name} needs a value");
            string? Next() => i + 1 < args.Length && !args[i + 1].StartsWith('-') ? args[++i] : null;
            string Name() => Value() is { Length: > 0 } value ? value : throw new FormatException($"{name} needs a name");
            switch (name)
            {
                case "--frames": o.Frames = Whole(name, Value()); break;
                case "--shot": o.Shot = Name(); break;
                case "--film": o.Film = (int)Math.Min(Whole(name, Value()), 1000); break;
                case "--save": o.Save = Name(); break;
                case "--lang": o.Language = Value() is "zh" or "en" or "ko" ? args[i] : throw new FormatException("--lang is zh, en or ko"); break;
                case "--speed": o.Speed = Number(name, Value(), 0.001, 1000); break;
                case "--server": o.Server = Address(Value()); break;
                case "--content": o.Content = Site(Value()); break;
                case "--enter": o.Enter = Next() is { } seconds ? Number(name, seconds, 0, 3600) : 0; break;
                case "--size": o.Size = Sizes(Value()); break;
                case "--gallery": o.Gallery = Next() ?? ""; break;
                case "--studio": o.IsStudio = true; break;
                case "--bench": o.Bench = Value(); break;
                case "--dev": o.IsDeveloper = true; break;
                case "--times": o.Times = true; break;
                case "--list": o.ListsGallery = true; break;
                default: throw new FormatException($"{name} is unknown");
            }
        }
        // A picture of a game that plays on has no last frame.
        if (o.Shot is not null && o.Frames == 0) o.Frames = 120;
        return o;
    }

    static long Whole(string name, string text) =>
        long.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var n) && n > 0 ? n : throw new FormatException($"{name} needs a whole number above 0");

    static double Number(string name, string text, double least, double most) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var x) && x >= least && x <= most ? x
            : throw new FormatException(string.Create(CultureInfo.InvariantCulture, $"{name} needs a number from {least} to {most}"));

    static string Site(string text) =>
        Uri.TryCreate(text, UriKind.Absolute, out var site) && site.Scheme is "http" or "https" ? text.TrimEnd('/') : throw new FormatException("--content needs an address that begins with http:// or https://");

    static (string, int) Address(string text)
    {
        var at = text.LastIndexOf(':');
        return at > 0 && ushort.TryParse(text[(at + 1)..], NumberStyles.None, CultureInfo.InvariantCulture, out var port) && port > 0
            ? (text[..at], port) : throw new FormatException("--server needs HOST:PORT");
    }

    static (int, int) Sizes(string text)
    {
        var parts = text.Split('x');
        return parts.Length == 2 && int.TryParse(parts[0], NumberStyles.None, CultureInfo.InvariantCulture, out var w)
            && int.TryParse(parts[1], NumberStyles.None, CultureInfo.InvariantCulture, out var h) && w is > 0 and <= 8192 && h is > 0 and <= 8192
            ? (w, h) : throw new FormatException("--size needs WIDTHxHEIGHT in pixels");
    }
}

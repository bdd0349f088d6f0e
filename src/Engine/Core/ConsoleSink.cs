using System.Text.RegularExpressions;

namespace Halvost.Engine;

/// <summary>Writes entries to the standard error stream; colour marks of the texts become colours of the terminal.</summary>
public static partial class ConsoleSink
{
    static readonly Lock gate = new();
    static readonly bool colours = !Console.IsErrorRedirected;

    public static void Write(LogEntry entry)
    {
        var text = entry.Text.Contains("<color", StringComparison.Ordinal) ? ColourMark().Replace(entry.Text, Colour) : entry.Text;
        var name = entry.Level switch
        {
            LogLevel.Debug => "debug",
            LogLevel.Info => "info ",
            LogLevel.Warn => "warn ",
            LogLevel.Error => "error",
            _ => "fault",
        };
        lock (gate)
        {
            Console.Error.WriteLine($"{entry.Utc:HH:mm:ss.fff} {name} {text}");
            if (entry.StackTrace.Length > 0)
                Console.Error.WriteLine(entry.StackTrace);
        }
    }

    static string Colour(Match mark) => !colours ? "" : mark.Groups[1].Value switch
    {
        "" => "\e[0m",
        "red" => "\e[31m",
        "green" => "\e[32m",
        "orange" or "yellow" => "\e[33m",
        _ => "\e[36m",
    };

    [GeneratedRegex("</color>|<color=([^>]*)>")]
    private static partial Regex ColourMark();
}

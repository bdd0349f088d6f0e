using System.Diagnostics;

namespace Halvost.Engine;

/// <summary>The machine's clock; at another speed, one that leaves it from the start on.</summary>
public sealed class SystemClock(double speed = 1) : IClock
{
    readonly long start = Stopwatch.GetTimestamp();
    readonly DateTime startUtc = DateTime.UtcNow;

    public DateTime UtcNow => speed == 1 ? DateTime.UtcNow : startUtc.AddSeconds(Uptime);
    public double Uptime => Stopwatch.GetElapsedTime(start).TotalSeconds * speed;
    public TimeZoneInfo Zone => TimeZoneInfo.Local;
}

public sealed class SystemDevice : IDevice
{
    /// <summary>From the environment first: the process runs in the invariant culture.</summary>
    public string Language { get; } = Find();

    static string Find()
    {
        foreach (var name in (string[])["LC_ALL", "LC_MESSAGES", "LANG"])
        {
            if (Environment.GetEnvironmentVariable(name) is { Length: > 0 } value)
                return value is "C" or "POSIX" || value.StartsWith("C.", StringComparison.Ordinal) ? "en" : value.Split('.', '@')[0].Replace('_', '-');
        }
        return CultureInfo.InstalledUICulture.Name is { Length: > 0 } culture ? culture : "en";
    }
}

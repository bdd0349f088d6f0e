namespace Halvost.Server;

/// <summary>The machine's clock can't be right, or was not at the last save: nothing is saved by it.</summary>
public sealed class WrongClockException(WorldClock clock, long lastSaved, string? folder) : WorldClosedException(DiskFault.None, Path.GetFullPath(folder ?? ""),
    new InvalidOperationException($"the machine's clock reads {Date(clock.Machine)}{(clock.IsImpossible ? "" : $", and the world was saved on {Date(lastSaved)}")}"))
{
    /// <summary>What the clock reads, in Unix seconds.</summary>
    public long Now { get; } = clock.Machine;

    /// <summary>What it read at the last save, which may have been the wrong time. Null where only the present one can be.</summary>
    public long? LastSaved { get; } = clock.IsImpossible ? null : lastSaved;

    static string Date(long time) => DateTime.UnixEpoch.AddSeconds(time).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
}

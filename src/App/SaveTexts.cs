using Halvost.Server;

namespace Halvost.App;

/// <summary>What the player is told of his save: a title and a text.</summary>
static class SaveTexts
{
    const int title = 20301, noRoom = 20302, notWritable = 20303, inUse = 20304, damagedTitle = 20305, damaged = 20306, clockTitle = 20307, impossible = 20308, behind = 20309, restored = 20310, progress = 20311,
        settings = 5027011;

    /// <summary>Why it can't be written.</summary>
    public static (string Title, string Text)? Of(DiskFault fault, string place) => fault switch
    {
        DiskFault.None => null,
        DiskFault.NoRoom => Get(title, noRoom, place),
        DiskFault.InUse => Get(title, inUse, place),
        _ => Get(title, notWritable, place),
    };

    /// <summary>Why it can't be opened.</summary>
    public static (string Title, string Text) Of(WorldClosedException fault) => fault switch
    {
        WrongClockException { LastSaved: { } last } clock => Get(clockTitle, behind, Date(clock.Now), Date(last)),
        WrongClockException clock => OfClock(clock.Now),
        _ => Of(fault.Fault, fault.Place)!.Value,
    };

    /// <summary>It can't be that day.</summary>
    public static (string Title, string Text) OfClock(long time) => Get(clockTitle, impossible, Date(time));

    static string Date(long time) => TimeHelper.ConvertFromUnixTimestamp(time).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    /// <summary>Nothing to tell: null.</summary>
    /// <param name="documents">The day of which the game's own files are now.</param>
    public static (string Title, string Text)? OfDamage(RescueReport? world, string? documents)
    {
        List<string> told = [];
        var parts = (world?.Restored.Select(PartOf) ?? []).Distinct().ToList();
        if (documents is not null) parts.Add(settings);
        if (parts.Count > 0) told.Add(L10nHelper.Text(restored, new[] { documents, world?.Day }.Where(day => day is { Length: > 0 }).Min(), string.Join(" · ", parts.Select(id => L10nHelper.Text(id)))));
        if (world is { IsLost: true }) told.Add(L10nHelper.Text(damaged, world.Place));
        return told.Count == 0 ? null : (L10nHelper.Text(damagedTitle), string.Join("\n\n", told));
    }

    /// <summary>The name of what these records are for.</summary>
    static int PartOf(string kind) => kind switch
    {
        "players" => progress,
        "guilds" => 1002071,
        "arena" => 1002067,
        "chat" => 1002066,
        "farm" or "harvests" => 1002065,
        "gift" => 5029005,
        _ => 1002051,
    };

    static (string, string) Get(int title, int text, params object[] words) =>
        (L10nHelper.Text(title), string.Format(CultureInfo.InvariantCulture, L10nHelper.GetLanguage(text) ?? "{0}", words));
}

using Halvost.Server;

namespace Halvost.App;

/// <summary>What the player is told of his save: a title and a text.</summary>
static class SaveTexts
{
    const int title = 20301, noRoom = 20302, notWritable = 20303, inUse = 20304, damagedTitle = 20305, damaged = 20306, clockTitle = 20307, impossible = 20308, behind = 20309;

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

    /// <summary>It can't be that early.</summary>
    public static (string Title, string Text) OfClock(long time) => Get(clockTitle, impossible, Date(time));

    static string Date(long time) => TimeHelper.ConvertFromUnixTimestamp(time).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    /// <param name="copy">Where the damaged file lies.</param>
    public static (string Title, string Text) OfDamage(string copy) => Get(damagedTitle, damaged, copy);

    static (string, string) Get(int title, int text, params object[] words) =>
        (L10nHelper.Text(title), string.Format(CultureInfo.InvariantCulture, L10nHelper.GetLanguage(text) ?? "{0}", words));
}

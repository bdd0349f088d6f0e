using Halvost.Server;

namespace Halvost.App;

/// <summary>What the player is told of his save: a title and a text.</summary>
static class SaveTexts
{
    const int title = 20301, noRoom = 20302, notWritable = 20303, inUse = 20304, damagedTitle = 20305, damaged = 20306;

    /// <summary>Why it can't be written.</summary>
    public static (string Title, string Text)? Of(DiskFault fault, string place) => fault switch
    {
        DiskFault.None => null,
        DiskFault.NoRoom => Get(title, noRoom, place),
        DiskFault.InUse => Get(title, inUse, place),
        _ => Get(title, notWritable, place),
    };

    /// <param name="copy">Where the damaged file lies.</param>
    public static (string Title, string Text) OfDamage(string copy) => Get(damagedTitle, damaged, copy);

    static (string, string) Get(int title, int text, string place) =>
        (L10nHelper.Text(title), string.Format(CultureInfo.InvariantCulture, L10nHelper.GetLanguage(text) ?? "{0}", place));
}

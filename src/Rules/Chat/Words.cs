namespace Halvost.Rules;

/// <summary>
/// What belongs into a text that the world names by its id. It does not know the reader's language, so things go by the
/// ids of their names, and the game writes them out.
/// </summary>
public static class Words
{
    const char mark = '#', separator = '|';

    /// <summary>The text with that id.</summary>
    public static string Text(int id) => string.Create(CultureInfo.InvariantCulture, $"{mark}{id}");

    public static string Join(params IEnumerable<string> words) => string.Join(separator, words);

    /// <param name="text">Gives the text of an id.</param>
    public static string[] Read(string joined, Func<int, string?> text) =>
        [.. joined.Split(separator).Select(word => word.StartsWith(mark) && int.TryParse(word.AsSpan(1), NumberStyles.None, CultureInfo.InvariantCulture, out var id) ? text(id) ?? "" : word)];
}

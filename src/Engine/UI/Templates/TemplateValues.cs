namespace Halvost.Engine;

/// <summary>The attributes of one element, read as what a component needs. A value that cannot be read names its place.</summary>
public readonly struct TemplateValues
{
    readonly TemplateElement element;

    internal TemplateValues(TemplateElement element) => this.element = element;

    public string Tag => element.Tag;
    public bool Has(string name) => element.Find(name) is not null;
    public string? Text(string name) => element[name];

    internal TemplatePlace PlaceOf(string name) => element.Find(name)?.Place ?? element.Place;

    public float Number(string name, float otherwise = 0) => Read(name, otherwise, static t => float.Parse(t, CultureInfo.InvariantCulture));
    public int Whole(string name, int otherwise = 0) => Read(name, otherwise, static t => int.Parse(t, CultureInfo.InvariantCulture));

    public bool Flag(string name, bool otherwise = false) =>
        Read(name, otherwise, static t => t switch { "true" or "1" or "yes" => true, "false" or "0" or "no" or "" => false, _ => throw new FormatException("is neither true nor false") });

    public Color Color(string name, Color otherwise) => Read(name, otherwise, Templates.ColorOf);

    /// <summary>"x y", or one number for both.</summary>
    public Vector2 Pair(string name, Vector2 otherwise = default) => Read(name, otherwise, static t =>
    {
        var n = Numbers(t);
        return n.Length switch { 1 => new(n[0]), 2 => new(n[0], n[1]), _ => throw new FormatException("is no pair of numbers") };
    });

    /// <summary>"left bottom right top", "sides ends", or one number for all.</summary>
    public Vector4 Edges(string name) => Read(name, default(Vector4), static t =>
    {
        var n = Numbers(t);
        return n.Length switch
        {
            1 => new(n[0]),
            2 => new(n[0], n[1], n[0], n[1]),
            4 => new(n[0], n[1], n[2], n[3]),
            _ => throw new FormatException("is neither one, two nor four numbers"),
        };
    });

    /// <summary>A value of an enumeration, in any case, with dashes or without.</summary>
    public T Choice<T>(string name, T otherwise) where T : struct, Enum => Read(name, otherwise, static t =>
        Enum.TryParse<T>(t.Replace("-", "", StringComparison.Ordinal), ignoreCase: true, out var v) ? v
            : throw new FormatException("is none of " + string.Join(", ", Enum.GetNames<T>())));

    static float[] Numbers(string text) =>
        Array.ConvertAll(text.Split(' ', StringSplitOptions.RemoveEmptyEntries), static n => float.Parse(n, CultureInfo.InvariantCulture));

    internal T Read<T>(string name, T otherwise, Func<string, T> read)
    {
        if (element.Find(name) is not { } a) return otherwise;
        try { return read(a.Value); }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            throw new TemplateException(a.Place, $"{name}=\"{a.Value}\": {e.Message}");
        }
    }
}

namespace Halvost.Engine;

/// <summary>All rigs by name, read once, and the figures that move.</summary>
public static class Figures
{
    static readonly Dictionary<string, FigureData> known = [];
    static readonly List<FigureGraphic?> running = [];

    /// <summary>The text of a figure by its path; null when there is none.</summary>
    public static Func<string, ValueTask<string?>>? Source { get; set; }

    /// <summary>Where parts come from, by name.</summary>
    public static Func<string, Sprite?>? Sprites { get; set; }

    /// <summary>A file's name counts, so "Assets/Res/Figures/hero.asset" is the figure "hero".</summary>
    static string NameOf(string path) => Path.GetFileNameWithoutExtension(path).ToLowerInvariant();

    /// <summary>Never fails: a missing or damaged figure is logged once and replaced by a ball that cannot be overlooked.</summary>
    public static async ValueTask<FigureData> Load(string path)
    {
        var name = NameOf(path);
        if (known.TryGetValue(name, out var data)) return data;
        try
        {
            // A run without content, as most tests are, has nothing to complain about.
            if (Source is null) return known[name] = FigureData.StandIn(name);
            var text = await Source(name);
            if (known.TryGetValue(name, out data)) return data;
            data = FigureData.Read(name + ".txt", text ?? throw new FigureError($"There is no figure {path}"));
        }
        catch (Exception e) when (e is FigureError or IOException or UnauthorizedAccessException)
        {
            Log.Error(e.Message);
            data = FigureData.StandIn(name);
        }
        return known[name] = data;
    }

    /// <summary>Forgets what was read, so that edited figures show.</summary>
    public static void Forget() => known.Clear();

    internal static void Add(FigureGraphic figure) => running.Add(figure);

    internal static void Remove(FigureGraphic figure)
    {
        var at = running.IndexOf(figure);
        if (at >= 0) running[at] = null;
    }

    internal static void Run()
    {
        var end = running.Count;
        for (var i = 0; i < end; i++)
        {
            if (running[i] is not { } figure) continue;
            try { figure.Advance(Time.DeltaTime); }
            catch (Exception e) { Log.Exception(e, figure.Node.Path); }
        }
        running.RemoveAll(static f => f is null);
    }

    internal static void Reset()
    {
        running.Clear();
        known.Clear();
        Source = null;
        Sprites = null;
    }
}

public sealed partial class FigureData
{
    internal static FigureData StandIn(string name)
    {
        var data = new FigureData(name, Missing, [new("ball", -1, Vector2.Zero)], [new("ball", 0, "", Vector2.Zero, 0, 1)], []);
        data.skins[Missing] = new(data, Missing, new Sprite(Missing, new(160), new Ball()) { Pivot = new(0.5f, 0) });
        return data;
    }

    sealed class Ball : IPixelSource
    {
        public int Width => 80;
        public int Height => 80;

        public void Read(Span<byte> rgba)
        {
            for (var i = 0; i < 6400; i++)
            {
                float x = i % 80 - 39.5f, y = i / 80 - 39.5f, cover = Math.Clamp(39 - MathF.Sqrt(x * x + y * y), 0, 1);
                var (r, g, b) = ((int)(x + 80) / 10 + (int)(y + 80) / 10) % 2 == 0 ? (255, 90, 200) : (60, 40, 90);
                (rgba[i * 4], rgba[i * 4 + 1], rgba[i * 4 + 2], rgba[i * 4 + 3]) = ((byte)(r * cover), (byte)(g * cover), (byte)(b * cover), (byte)(255 * cover));
            }
        }
    }
}

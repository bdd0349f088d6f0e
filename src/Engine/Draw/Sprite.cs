namespace Halvost.Engine;

/// <summary>Where a picture's pixels come from. Called when the sprite is first drawn at a size, never while it rests in the atlas.</summary>
public interface IPixelSource
{
    int Width { get; }
    int Height { get; }

    /// <summary>Fills premultiplied RGBA rows, top row first.</summary>
    void Read(Span<byte> rgba);

    /// <summary>The same picture with width and height halved so many times.</summary>
    void Read(Span<byte> rgba, int halvings)
    {
        if (halvings == 0)
        {
            Read(rgba);
            return;
        }
        using var whole = new Scratch(Width * Height * 4);
        Read(whole.Span);
        var halver = new PixelHalver(Width, halvings, rgba);
        for (var y = 0; y < Height; y++) halver.Add(whole.Span.Slice(y * Width * 4, Width * 4));
    }
}

/// <summary>
/// A picture by name. Its size is in canvas units; the pixels behind it may be finer. The atlas keeps up to four
/// halvings of it, so that a large icon drawn small does not shimmer.
/// </summary>
public sealed class Sprite(string name, Vector2 size, IPixelSource pixels)
{
    public const int Levels = 4;

    public string Name { get; } = name;

    /// <summary>Canvas units, with the transparent edge that the builder cut away.</summary>
    public Vector2 Size { get; } = size;

    public IPixelSource Pixels { get; } = pixels;

    /// <summary>The part that has pixels, in units from the lower left corner. The whole picture unless trimmed.</summary>
    public RectF Trim { get; init; } = new(0, 0, size.X, size.Y);

    /// <summary>Nine-slice edges in units: left, bottom, right, top. Zero for an ordinary picture.</summary>
    public Vector4 Border { get; init; }

    /// <summary>The point that a world sprite stands on, as a fraction of its size.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f, 0.5f);

    /// <summary>The same shape in white, drawn over the sprite for flashes. None: the sprite does not flash.</summary>
    public Sprite? Silhouette { get; set; }

    internal readonly TextureRegion[] Slots = new TextureRegion[Levels];
    internal int Generation = -1;

    public override string ToString() => Name;
}

/// <summary>A piece of an atlas page. Page numbers count from 0; a default region draws nothing.</summary>
public readonly record struct TextureRegion(int PagePlusOne, float U0, float V0, float U1, float V1)
{
    public bool IsEmpty => PagePlusOne == 0;
    public int Page => PagePlusOne - 1;

    /// <summary>The part between two fractions of the region; v counts from the top.</summary>
    public TextureRegion Part(float u0, float v0, float u1, float v1) => new(PagePlusOne,
        U0 + (U1 - U0) * u0, V0 + (V1 - V0) * v0, U0 + (U1 - U0) * u1, V0 + (V1 - V0) * v1);
}

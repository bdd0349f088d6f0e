namespace Halvost.Engine;

/// <summary>A sprite whose picture can be moved inside the rectangle.</summary>
public class RawImage : Graphic
{
    public Sprite? Sprite { get; set; }

    /// <summary>The part of the picture that fills the rectangle, in fractions; may lie outside 0 to 1.</summary>
    public RectF UvRect { get; set; } = new(0, 0, 1, 1);

    /// <summary>Repeats the picture outside its edges. Off: nothing is drawn there.</summary>
    public bool Repeat { get; set; } = true;

    public override void Draw(DrawList list, in DrawState state)
    {
        if (Sprite is { } s) list.Sprite(s, Node.Rect, Color, state);
    }
}

/// <summary>A <see cref="RawImage"/> with rounded corners.</summary>
public class RoundRawImage : RawImage
{
    /// <summary>The corner's radius is the width divided by this, at most half the width.</summary>
    public float Radius { get; set; } = 20;

    /// <summary>Triangles to a corner.</summary>
    public int TriangleNum { get; set; } = 6;
}

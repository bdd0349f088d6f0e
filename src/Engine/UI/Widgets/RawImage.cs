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
        var r = Node.Rect;
        if (r.Width <= 0 || r.Height <= 0) return;
        Span<Vector2> corners = [new(r.X, r.Y), new(r.Right, r.Y), new(r.Right, r.Top), new(r.X, r.Top)];
        Fill(list, corners, r, state);
    }

    protected void Fill(DrawList list, ReadOnlySpan<Vector2> shape, in RectF rect, in DrawState state)
    {
        var uv = UvRect;
        if (uv.Width <= 0 || uv.Height <= 0) return;
        float w = rect.Width / uv.Width, h = rect.Height / uv.Height;
        SpriteMesh.Wrapped(list, Sprite ?? Solid.Sprite, shape, new(rect.X - uv.X * w, rect.Y - uv.Y * h, w, h), Repeat || Sprite is null, Color, state);
    }
}

/// <summary>A <see cref="RawImage"/> with rounded corners, for light that sweeps over a bar.</summary>
public class RoundRawImage : RawImage
{
    public RoundRawImage() => Repeat = false;

    /// <summary>The corner's radius is the width divided by this, at most half the width.</summary>
    public float Radius { get; set; } = 20;

    /// <summary>Triangles to a corner.</summary>
    public int TriangleNum { get; set; } = 6;

    /// <summary>In own units.</summary>
    public float CornerRadius => Node.Width / 2 is var half && Radius > 0 ? Math.Min(Node.Width / Radius, half) : half;

    public override void Draw(DrawList list, in DrawState state)
    {
        var r = Node.Rect;
        if (r.Width <= 0 || r.Height <= 0) return;
        // A flat bar's corners end at half its height.
        var radius = Math.Min(CornerRadius, r.Height / 2);
        var steps = Math.Clamp(TriangleNum, 1, 32);
        Span<Vector2> shape = stackalloc Vector2[(steps + 1) * 4];
        var n = 0;
        for (var corner = 0; corner < 4; corner++)
        {
            var centre = new Vector2(corner is 0 or 3 ? r.Right - radius : r.X + radius, corner < 2 ? r.Top - radius : r.Y + radius);
            for (var i = 0; i <= steps; i++)
            {
                var (sin, cos) = MathF.SinCos((corner + (float)i / steps) * MathF.PI / 2);
                shape[n++] = centre + new Vector2(cos, sin) * radius;
            }
        }
        // Only the position of the texture rectangle counts here.
        var keep = UvRect;
        UvRect = keep with { Width = 1, Height = 1 };
        Fill(list, shape, r, state);
        UvRect = keep;
    }
}

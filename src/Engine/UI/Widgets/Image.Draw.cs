namespace Halvost.Engine;

public partial class Image
{
    public override void Draw(DrawList list, in DrawState state)
    {
        var s = Shown ?? Solid.Sprite;
        var rect = PreserveAspect && Shown is not null ? Fitted(s, Node.Rect) : Node.Rect;
        if (rect.Width == 0 || rect.Height == 0) return;
        if (Type != ImageType.Filled || FillAmount >= 1)
        {
            DrawWhole(list, s, rect, state);
            return;
        }
        if (!(FillAmount > 0)) return;
        if (FillMethod == FillMethod.Radial)
        {
            Each(list, s, rect, state, pie: true);
            return;
        }
        var cut = state;
        cut.Clip = Cut(rect, state);
        if (cut.Clip.Width > 0 && cut.Clip.Height > 0) DrawWhole(list, s, rect, cut);
    }

    void DrawWhole(DrawList list, Sprite s, in RectF rect, in DrawState state)
    {
        if (Type == ImageType.Tiled) SpriteMesh.Tiles(list, s, rect, Color, state);
        else if (s.Border != Vector4.Zero) Each(list, s, rect, state, pie: false);
        else list.Sprite(s, rect, Color, state);
    }

    /// <summary>The sprite, and its white shape over it while something flashes.</summary>
    void Each(DrawList list, Sprite s, in RectF rect, in DrawState state, bool pie)
    {
        var density = MatrixMath.ScaleOf(state.ToScreen) * (s.Border == Vector4.Zero ? Math.Max(rect.Width / s.Size.X, rect.Height / s.Size.Y) : 1);
        Draw(Atlas.Find(s, density), rect, DrawList.Tint(Color, state), state);
        if (state.FillStrength > 0 && s.Silhouette is { } shape)
            Draw(Atlas.Find(shape, density), rect, DrawList.Tint(state.Fill.WithAlpha(Color.A), state, flash: true), state);

        void Draw(in TextureRegion region, in RectF where, Vector4 tint, in DrawState how)
        {
            if (pie) DrawPie(list, s, region, where, tint, how);
            else SpriteMesh.Nine(list, s, region, where, tint, how);
        }
    }

    static RectF Fitted(Sprite s, in RectF rect)
    {
        var k = Math.Min(rect.Width / s.Size.X, rect.Height / s.Size.Y);
        var size = s.Size * k;
        return new(rect.Center.X - size.X / 2, rect.Center.Y - size.Y / 2, size.X, size.Y);
    }

    /// <summary>The filled part in pixels. A turned image is cut along its bounds, which is exact for quarter turns.</summary>
    RectF Cut(in RectF rect, in DrawState state)
    {
        var r = FillMethod == FillMethod.Horizontal
            ? new RectF(FillOrigin == 0 ? rect.X : rect.Right - rect.Width * FillAmount, rect.Y, rect.Width * FillAmount, rect.Height)
            : new RectF(rect.X, FillOrigin == 0 ? rect.Y : rect.Top - rect.Height * FillAmount, rect.Width, rect.Height * FillAmount);
        Vector2 a = state.ToScreen.Apply(r.X, r.Y), b = state.ToScreen.Apply(r.Right, r.Top);
        return state.Clip.Intersect(RectF.FromMinMax(Vector2.Min(a, b), Vector2.Max(a, b)));
    }

    void DrawPie(DrawList list, Sprite s, in TextureRegion region, in RectF rect, Vector4 tint, in DrawState state)
    {
        if (region.IsEmpty) return;
        // Angles run from the origin's side, in the filling's direction; corners in between become points of the fan.
        var middle = rect.Center;
        var half = rect.Size / 2;
        var first = FillOrigin switch { 0 => -MathF.PI / 2, 1 => 0, 2 => MathF.PI / 2, _ => MathF.PI };
        var turn = Clockwise ? -1 : 1;
        var sweep = FillAmount * 2 * MathF.PI;
        Span<float> angles = stackalloc float[6];
        var count = 0;
        angles[count++] = 0;
        var corner = MathF.Atan2(half.Y, half.X);
        for (var i = 0; i < 4; i++)
        {
            var at = i switch { 0 => corner, 1 => MathF.PI - corner, 2 => MathF.PI + corner, _ => -corner };
            var from = (at - first) * turn % (2 * MathF.PI);
            if (from < 0) from += 2 * MathF.PI;
            if (from > 0 && from < sweep) angles[count++] = from;
        }
        angles[count++] = sweep;
        angles[..count].Sort();
        var centre = Vertex(middle, s, region, rect, tint, state);
        var before = Vertex(Edge(first, middle, half), s, region, rect, tint, state);
        for (var i = 1; i < count; i++)
        {
            var next = Vertex(Edge(first + angles[i] * turn, middle, half), s, region, rect, tint, state);
            list.Triangle(region.Page, centre, before, next, state.Clip);
            before = next;
        }
    }

    static Vector2 Edge(float angle, Vector2 middle, Vector2 half)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return middle + new Vector2(cos, sin) * Math.Min(half.X / Math.Max(1e-6f, Math.Abs(cos)), half.Y / Math.Max(1e-6f, Math.Abs(sin)));
    }

    static DrawVertex Vertex(Vector2 p, Sprite s, in TextureRegion region, in RectF rect, Vector4 tint, in DrawState state)
    {
        // The region holds only the trimmed part; the transparent edge around it repeats its outermost pixels.
        var t = s.Trim;
        float u = ((p.X - rect.X) / rect.Width * s.Size.X - t.X) / t.Width, v = 1 - ((p.Y - rect.Y) / rect.Height * s.Size.Y - t.Y) / t.Height;
        (u, v) = (Math.Clamp(u, 0, 1), Math.Clamp(v, 0, 1));
        return new(state.ToScreen.Apply(p.X, p.Y), tint, new(region.U0 + (region.U1 - region.U0) * u, region.V0 + (region.V1 - region.V0) * v));
    }
}

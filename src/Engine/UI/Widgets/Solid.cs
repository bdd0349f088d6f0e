namespace Halvost.Engine;

/// <summary>Plain colour: a white sprite, and strips with a soft edge of one pixel.</summary>
static class Solid
{
    sealed class Pixels : IPixelSource
    {
        public int Width => 8;
        public int Height => 8;
        public void Read(Span<byte> rgba) => rgba.Fill(255);
    }

    public static readonly Sprite Sprite = new("solid", new(8, 8), new Pixels());

    /// <summary>The middle of the white, far from its neighbours in the atlas.</summary>
    public static TextureRegion Region
    {
        get
        {
            var r = Atlas.Find(Sprite, 1);
            return r.IsEmpty ? r : r.Part(0.5f, 0.5f, 0.5f, 0.5f);
        }
    }

    public static void Rect(DrawList list, in RectF rect, Color color, in DrawState state)
    {
        if (rect.Width > 0 && rect.Height > 0) list.Quad(Region, rect, color, state);
    }

    /// <summary>A band between two rows of points in pixels, fading out over a pixel on both sides.</summary>
    public static void Band(DrawList list, ReadOnlySpan<Vector2> left, ReadOnlySpan<Vector2> right, Vector4 tint, in RectF clip)
    {
        var region = Region;
        if (region.IsEmpty) return;
        var uv = new Vector2(region.U0, region.V0);
        for (var i = 1; i < left.Length; i++)
        {
            Vector2 a0 = left[i - 1], b0 = right[i - 1], a1 = left[i], b1 = right[i];
            Vector2 o0 = Outward(a0, b0), o1 = Outward(a1, b1);
            Strip(list, region.Page, a0 + o0, a0 - o0, a1 + o1, a1 - o1, Vector4.Zero, tint, uv, clip);
            Strip(list, region.Page, a0 - o0, b0 + o0, a1 - o1, b1 + o1, tint, tint, uv, clip);
            Strip(list, region.Page, b0 + o0, b0 - o0, b1 + o1, b1 - o1, tint, Vector4.Zero, uv, clip);
        }
    }

    static Vector2 Outward(Vector2 a, Vector2 b)
    {
        var d = a - b;
        var length = d.Length();
        return length < 0.001f ? Vector2.Zero : d * (Math.Min(0.5f, length / 2) / length);
    }

    static void Strip(DrawList list, int page, Vector2 a0, Vector2 b0, Vector2 a1, Vector2 b1, Vector4 a, Vector4 b, Vector2 uv, in RectF clip)
    {
        DrawVertex va = new(a0, a, uv), vb = new(b0, b, uv), vc = new(a1, a, uv), vd = new(b1, b, uv);
        list.Triangle(page, va, vb, vd, clip);
        list.Triangle(page, va, vd, vc, clip);
    }
}

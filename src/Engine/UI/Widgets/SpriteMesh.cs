/*
 * Breaks one sprite into many textured pieces, as a stretching frame or as tiles. Nine cuts sprite
 * and rectangle along the border lines into a grid of up to nine quads. Tiles only lays out the
 * first tile and hands over to Wrapped, which clips the shape against each tile with Cut and sends
 * what is left as a fan of triangles made by Vertex. Positions grow upwards while v grows
 * downwards, so v is flipped in both paths.
 */
namespace Halvost.Engine;

/// <summary>Sprites that are drawn as more than one quad.</summary>
static class SpriteMesh
{
    /// <summary>Corners keep their size, edges are stretched along, the middle both ways.</summary>
    public static void Nine(DrawList list, Sprite s, in TextureRegion region, in RectF rect, Vector4 tint, in DrawState state)
    {
        if (region.IsEmpty || tint == Vector4.Zero) return;
        var (t, b) = (s.Trim, s.Border);
        // A rectangle smaller than its corners shows them smaller.
        var k = Math.Min(1, Math.Min(rect.Width / Math.Max(0.001f, b.X + b.Z), rect.Height / Math.Max(0.001f, b.Y + b.W)));
        // The outer lines leave out the trimmed margin, the inner ones lie at the border. With
        // borders of 10 left and right and a width of 10, k is 0.5, both inner lines meet at 5 and
        // the middle column is skipped below.
        Span<float> x = [rect.X + t.X * k, rect.X + b.X * k, rect.Right - b.Z * k, rect.Right - (s.Size.X - t.Right) * k];
        Span<float> y = [rect.Y + t.Y * k, rect.Y + b.Y * k, rect.Top - b.W * k, rect.Top - (s.Size.Y - t.Top) * k];
        // Fractions of the trimmed picture, not of the whole: a left border of 17, a trim of 2 and
        // a trimmed width of 60 put the first inner line at 15 / 60 = 0.25.
        Span<float> u = [0, (b.X - t.X) / t.Width, (s.Size.X - b.Z - t.X) / t.Width, 1];
        Span<float> v = [1, 1 - (b.Y - t.Y) / t.Height, 1 - (s.Size.Y - b.W - t.Y) / t.Height, 0];
        for (var row = 0; row < 3; row++)
            for (var column = 0; column < 3; column++)
            {
                float x0 = x[column], x1 = x[column + 1], y0 = y[row], y1 = y[row + 1];
                if (x1 <= x0 || y1 <= y0) continue;
                list.Quad(region.Part(u[column], v[row + 1], u[column + 1], v[row]),
                    state.ToScreen.Apply(x0, y1), state.ToScreen.Apply(x1, y1), state.ToScreen.Apply(x1, y0), state.ToScreen.Apply(x0, y0), tint, state.Clip);
            }
    }

    /// <summary>The picture in its own size again and again, from the upper left.</summary>
    public static void Tiles(DrawList list, Sprite s, in RectF rect, Color color, in DrawState state)
    {
        if (s.Size.X < 1 || s.Size.Y < 1) return;
        Span<Vector2> corners = [new(rect.X, rect.Y), new(rect.Right, rect.Y), new(rect.Right, rect.Top), new(rect.X, rect.Top)];
        // The first tile hangs from the top edge, so rows below it get negative numbers: a height
        // of 100 and a picture of 40 give rows -2 to 0, the lowest cut in half.
        Wrapped(list, s, corners, new(rect.X, rect.Top - s.Size.Y, s.Size.X, s.Size.Y), true, color, state);
    }

    /// <summary>
    /// Fills a convex shape of own units with the picture, which lies in <paramref name="tile"/> and, with
    /// <paramref name="repeat"/>, on and on beside it.
    /// </summary>
    public static void Wrapped(DrawList list, Sprite s, ReadOnlySpan<Vector2> shape, in RectF tile, bool repeat, Color color, in DrawState state)
    {
        if (tile.Width <= 0 || tile.Height <= 0) return;
        Vector2 min = shape[0], max = shape[0];
        foreach (var p in shape) (min, max) = (Vector2.Min(min, p), Vector2.Max(max, p));
        var tint = DrawList.Tint(color, state);
        var density = MatrixMath.ScaleOf(state.ToScreen) * Math.Max(tile.Width / s.Size.X, tile.Height / s.Size.Y);
        var region = Atlas.Find(s, density);
        if (region.IsEmpty) return;
        int x0 = 0, x1 = 0, y0 = 0, y1 = 0;
        if (repeat)
        {
            // The small tolerance keeps hair-thin tiles away.
            const float hair = 0.001f;
            (x0, x1) = ((int)MathF.Floor((min.X - tile.X) / tile.Width + hair), (int)MathF.Ceiling((max.X - tile.X) / tile.Width - hair) - 1);
            (y0, y1) = ((int)MathF.Floor((min.Y - tile.Y) / tile.Height + hair), (int)MathF.Ceiling((max.Y - tile.Y) / tile.Height - hair) - 1);
            // Beyond 4096 tiles nothing at all is drawn; the product is a long because two large
            // counts would overflow an int.
            if ((long)(x1 - x0 + 1) * (y1 - y0 + 1) > 4096) return;
        }
        var t = s.Trim;
        float kx = tile.Width / s.Size.X, ky = tile.Height / s.Size.Y;
        // Each of the four cuts adds at most one corner to a convex shape, so eight spare places
        // are enough. Allocated outside the loops, since stack memory is freed only when the
        // method returns.
        Span<Vector2> cut = stackalloc Vector2[shape.Length + 8], other = stackalloc Vector2[shape.Length + 8];
        for (var y = y0; y <= y1; y++)
            for (var x = x0; x <= x1; x++)
            {
                // Clipping to the trimmed part of the tile keeps u and v between 0 and 1, and so
                // inside the region.
                var r = new RectF(tile.X + x * tile.Width + t.X * kx, tile.Y + y * tile.Height + t.Y * ky, t.Width * kx, t.Height * ky);
                var n = Cut(shape, r, cut, other);
                if (n < 3) continue;
                var first = Vertex(cut[0], r, region, tint, state);
                var before = Vertex(cut[1], r, region, tint, state);
                for (var i = 2; i < n; i++)
                {
                    var next = Vertex(cut[i], r, region, tint, state);
                    list.Triangle(region.Page, first, before, next, state.Clip);
                    before = next;
                }
            }
    }

    static DrawVertex Vertex(Vector2 p, in RectF r, in TextureRegion region, Vector4 tint, in DrawState state)
    {
        float u = (p.X - r.X) / r.Width, v = 1 - (p.Y - r.Y) / r.Height;
        return new(state.ToScreen.Apply(p.X, p.Y), tint, new(region.U0 + (region.U1 - region.U0) * u, region.V0 + (region.V1 - region.V0) * v));
    }

    /// <summary>The part of a convex shape inside a rectangle.</summary>
    static int Cut(ReadOnlySpan<Vector2> shape, in RectF r, Span<Vector2> result, Span<Vector2> other)
    {
        shape.CopyTo(result);
        var n = shape.Length;
        for (var side = 0; side < 4 && n > 0; side++)
        {
            var m = 0;
            for (var i = 0; i < n; i++)
            {
                Vector2 p = result[i], q = result[i + 1 == n ? 0 : i + 1];
                float dp = Inside(p, side, r), dq = Inside(q, side, r);
                if (dp >= 0) other[m++] = p;
                // The signs differ here, so the divisor is not zero. Distances of 3 and -1 put the
                // new corner 3 / 4 of the way from p to q.
                if (dp >= 0 != dq >= 0) other[m++] = Vector2.Lerp(p, q, dp / (dp - dq));
            }
            other[..m].CopyTo(result);
            n = m;
        }
        return n;
    }

    /// <summary>
    /// Distance to one side, negative outside; a point on the edge counts as inside.
    /// </summary>
    static float Inside(Vector2 p, int side, in RectF r) => side switch
    {
        0 => p.X - r.X,
        1 => r.Right - p.X,
        2 => p.Y - r.Y,
        _ => r.Top - p.Y,
    };
}

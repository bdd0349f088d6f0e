namespace Halvost.Engine;

/// <summary>A line through points in own units.</summary>
public class LineGraphic : Graphic
{
    const int CurveSteps = 16;

    public LineGraphic() => RaycastTarget = false;

    public List<Vector2> Points { get; set; } = [];
    public float Width { get; set; } = 4;

    /// <summary>Takes the points after the first in threes: two guides and the end of a curve.</summary>
    public bool Curve { get; set; }

    public void Set(params ReadOnlySpan<Vector2> points)
    {
        Points.Clear();
        Points.AddRange(points);
    }

    public override void Draw(DrawList list, in DrawState state)
    {
        if (Points.Count < 2 || Width <= 0) return;
        var curves = Curve ? (Points.Count - 1) / 3 : 0;
        var path = curves > 0 ? stackalloc Vector2[Math.Min(curves, 30) * CurveSteps + 1] : stackalloc Vector2[Math.Min(Points.Count, 500)];
        var n = 0;
        if (curves > 0) n = Bend(path);
        else
            foreach (var p in Points)
                if (n < path.Length) path[n++] = p;
        for (var i = 0; i < n; i++) path[i] = Vector2.Transform(path[i], state.ToScreen);
        Stroke(list, path[..n], Width * MatrixMath.ScaleOf(state.ToScreen) / 2, DrawList.Tint(Color, state), state.Clip);
    }

    int Bend(Span<Vector2> path)
    {
        var n = 0;
        path[n++] = Points[0];
        for (var i = 0; i + 3 < Points.Count && n + CurveSteps <= path.Length; i += 3)
            for (var step = 1; step <= CurveSteps; step++)
            {
                float t = (float)step / CurveSteps, s = 1 - t;
                path[n++] = Points[i] * (s * s * s) + Points[i + 1] * (3 * s * s * t) + Points[i + 2] * (3 * s * t * t) + Points[i + 3] * (t * t * t);
            }
        return n;
    }

    /// <summary>Draws a path in pixels with mitred joins.</summary>
    static void Stroke(DrawList list, ReadOnlySpan<Vector2> path, float half, Vector4 tint, in RectF clip)
    {
        Span<Vector2> left = stackalloc Vector2[path.Length], right = stackalloc Vector2[path.Length];
        var before = Vector2.Zero;
        for (var i = 0; i < path.Length; i++)
        {
            var next = i + 1 < path.Length ? Normal(path[i], path[i + 1]) : before;
            if (next == Vector2.Zero) next = before;
            if (i == 0 || before == Vector2.Zero) before = next;
            var join = before + next;
            var length = join.LengthSquared();
            // Sharp corners would run off to infinity.
            var offset = length < 0.4f ? next * half : join * (2 * half / length);
            (left[i], right[i]) = (path[i] + offset, path[i] - offset);
            before = next;
        }
        Solid.Band(list, left, right, tint, clip);
    }

    static Vector2 Normal(Vector2 a, Vector2 b)
    {
        var d = b - a;
        var length = d.Length();
        return length < 0.001f ? Vector2.Zero : new(-d.Y / length, d.X / length);
    }
}

/// <summary>A ring, or a disc when its thickness is 0, filled by an angle.</summary>
public class RingGraphic : Graphic
{
    public RingGraphic() => RaycastTarget = false;

    public float Thickness { get; set; }
    public float FillAmount { get; set; } = 1;

    /// <summary>Degrees from the top, clockwise, where it begins.</summary>
    public float Start { get; set; }

    public override void Draw(DrawList list, in DrawState state)
    {
        if (!(FillAmount > 0)) return;
        var r = Node.Rect;
        float outer = Math.Min(r.Width, r.Height) / 2, inner = Thickness > 0 ? Math.Max(0, outer - Thickness) : 0;
        var steps = Math.Clamp((int)(MathF.Sqrt(outer * MatrixMath.ScaleOf(state.ToScreen)) * 6 * Math.Min(1, FillAmount)), 3, 160);
        Span<Vector2> edge = stackalloc Vector2[steps + 1], core = stackalloc Vector2[steps + 1];
        for (var i = 0; i <= steps; i++)
        {
            var (sin, cos) = MathF.SinCos(Start * MathF.PI / 180 + Math.Min(1, FillAmount) * 2 * MathF.PI * i / steps);
            edge[i] = state.ToScreen.Apply(r.Center.X + sin * outer, r.Center.Y + cos * outer);
            core[i] = state.ToScreen.Apply(r.Center.X + sin * inner, r.Center.Y + cos * inner);
        }
        Solid.Band(list, edge, core, DrawList.Tint(Color, state), state.Clip);
    }
}

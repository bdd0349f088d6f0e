/*
 * Draws a plain rectangle with rounded holes and can let touches through them. UnmaskArea only
 * holds a place, a radius and a touch setting; HoleMask looks for the areas among its parent's
 * children anew in each Draw and Hits, so nothing has to be registered. Draw cuts the rectangle
 * into horizontal bands along the hole edges and fills each band around its holes, while Corners
 * fills what lies between a hole's tips and its arcs.
 */
namespace Halvost.Engine;

/// <summary>A hole in the <see cref="HoleMask"/>s of the same parent. It shows nothing itself.</summary>
public sealed class UnmaskArea : Graphic
{
    public UnmaskArea() => RaycastTarget = false;

    /// <summary>Of the hole's corners, in own units.</summary>
    public float Radius { get; set; } = 16;

    /// <summary>Touches in the hole reach what lies below the mask.</summary>
    public bool PassTouches { get; set; } = true;

    /// <summary>Puts the hole over a node, wherever in the scene that is.</summary>
    public void Fit(Node target, float margin = 0)
    {
        if (Node.Parent is not { } above) return;
        var r = target.Rect;
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var corner in (ReadOnlySpan<Vector2>)[new(r.X, r.Y), new(r.Right, r.Y), new(r.Right, r.Top), new(r.X, r.Top)])
        {
            var p = above.WorldToLocal(target.LocalToWorld(corner));
            (min, max) = (Vector2.Min(min, p), Vector2.Max(max, p));
        }
        // The size is set first because the position uses it. A box from 10 to 50 with a margin of
        // 5 gets size 50 and, with a pivot of 0.5, position 10 - 5 + 25 = 30.
        Node.Size = max - min + new Vector2(2 * margin);
        Node.LocalPosition = min - new Vector2(margin) + Node.Size * Node.Pivot;
    }

    public override void Draw(DrawList list, in DrawState state) { }
}

/// <summary>A plain image with a hole where each active <see cref="UnmaskArea"/> of the same parent is. Holes lie apart.</summary>
public sealed class HoleMask : Image
{
    const int CornerSteps = 8, MostHoles = 8;

    /// <summary>
    /// Converts only two opposite corners, which presumes nodes that aren't turned against each
    /// other; Min and Max put mirrored corners back in order.
    /// </summary>
    RectF HoleOf(UnmaskArea area)
    {
        var r = area.Node.Rect;
        Vector2 a = Node.WorldToLocal(area.Node.LocalToWorld(r.Min)), b = Node.WorldToLocal(area.Node.LocalToWorld(r.Max));
        return RectF.FromMinMax(Vector2.Min(a, b), Vector2.Max(a, b));
    }

    public override void Draw(DrawList list, in DrawState state)
    {
        var r = Node.Rect;
        Span<RectF> holes = stackalloc RectF[MostHoles];
        // Where a band of the picture ends: it is cut along the lower and upper edges of all holes.
        Span<float> rows = stackalloc float[2 * MostHoles + 2];
        var count = 0;
        (rows[0], rows[1]) = (r.Y, r.Top);
        if (Node.Parent is { } above)
            foreach (var child in above)
                if (count < MostHoles && child.Graphic is UnmaskArea { IsActive: true } area && HoleOf(area).Intersect(r) is { Width: > 0, Height: > 0 } hole)
                {
                    (rows[2 * count + 2], rows[2 * count + 3]) = (hole.Y, hole.Top);
                    holes[count++] = hole;
                    // Half the shorter side at most, so that the arcs don't overlap: a radius of
                    // 16 in a hole 20 wide and 40 high becomes 10.
                    var radius = Math.Min(area.Radius, Math.Min(hole.Width, hole.Height) / 2);
                    if (radius > 0) Corners(list, hole, radius, state);
                }
        holes = holes[..count];
        rows = rows[..(2 * count + 2)];
        holes.Sort(static (a, b) => a.X.CompareTo(b.X));
        rows.Sort();
        // With a picture from 0 to 100 both ways and a hole at x 30 to 60, y 20 to 50, the bands
        // end at 20, 50 and 100; the middle one is filled from 0 to 30 and from 60 to 100.
        for (var i = 1; i < rows.Length; i++)
        {
            var (low, height, from) = (rows[i - 1], rows[i] - rows[i - 1], r.X);
            foreach (var hole in holes)
            {
                if (hole.Y >= rows[i] || hole.Top <= low) continue;
                // The width is zero for a hole at the left edge; Solid.Rect leaves out such empty
                // pieces.
                Solid.Rect(list, new(from, low, hole.X - from, height), Color, state);
                from = Math.Max(from, hole.Right);
            }
            Solid.Rect(list, new(from, low, r.Right - from, height), Color, state);
        }
    }

    void Corners(DrawList list, in RectF hole, float radius, in DrawState state)
    {
        var region = Solid.Region;
        if (region.IsEmpty) return;
        var tint = DrawList.Tint(Color, state);
        var uv = new Vector2(region.U0, region.V0);
        for (var corner = 0; corner < 4; corner++)
        {
            var side = new Vector2(corner is 0 or 3 ? 1 : -1, corner < 2 ? 1 : -1);
            var tip = new Vector2(side.X > 0 ? hole.Right : hole.X, side.Y > 0 ? hole.Top : hole.Y);
            var centre = tip - side * radius;
            // The state is handed in because a local function can't capture an in parameter.
            DrawVertex At(Vector2 p, in DrawState s) => new(s.ToScreen.Apply(p.X, p.Y), tint, uv);
            var (top, before) = (At(tip, state), At(centre + new Vector2(side.X * radius, 0), state));
            for (var i = 1; i <= CornerSteps; i++)
            {
                var (sin, cos) = MathF.SinCos(MathF.PI / 2 * i / CornerSteps);
                var next = At(centre + side * new Vector2(cos, sin) * radius, state);
                list.Triangle(region.Page, top, before, next, state.Clip);
                before = next;
            }
        }
    }

    /// <summary>
    /// Tests the hole's whole rectangle, so a touch on a filled, rounded corner passes through as
    /// well.
    /// </summary>
    public override bool Hits(Vector2 local)
    {
        if (!base.Hits(local)) return false;
        if (Node.Parent is { } above)
            foreach (var child in above)
                if (child.Graphic is UnmaskArea { IsActive: true, PassTouches: true } area && HoleOf(area).Contains(local)) return false;
        return true;
    }
}

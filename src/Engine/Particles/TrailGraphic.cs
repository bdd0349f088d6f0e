/*
 * Records where a node has been and draws it as a strip of triangles. RunAll calls Advance once a
 * pass for the enabled trails, which drops old points and puts the node's present place in front;
 * Draw joins the points into a ribbon that narrows with their age. Points are kept in world space,
 * newest first, so ages rise along the array and expired ones are found at its end.
 */
namespace Halvost.Engine;

/// <summary>The ribbon that a moving node leaves behind, widest and strongest at the node.</summary>
public sealed class TrailGraphic : Graphic
{
    const int Most = 32;

    static readonly List<TrailGraphic?> running = [];

    Vector2[] points = new Vector2[Most];
    float[] ages = new float[Most];
    int count;

    /// <summary>Own units at the node.</summary>
    public float Width { get; set; } = 20;

    /// <summary>How long a point stays.</summary>
    public float Seconds { get; set; } = 0.25f;

    public Color End { get; set; } = Color.White.WithAlpha(0);

    /// <summary>0 covers, 1 adds light.</summary>
    public float Add { get; set; }

    public void Clear() => count = 0;

    internal static void RunAll()
    {
        var end = running.Count;
        // A trail disabled during the pass leaves a null, which keeps the indexes steady until
        // RemoveAll.
        for (var i = 0; i < end; i++) running[i]?.Advance((float)Time.DeltaTime);
        running.RemoveAll(static t => t is null);
    }

    internal static void ResetAll() => running.Clear();

    protected override void OnCreate()
    {
        (points, ages, count) = (new Vector2[Most], new float[Most], 0);
        RaycastTarget = false;
    }

    // A node that comes back from a pool starts without its old way.
    protected override void OnEnable()
    {
        count = 0;
        running.Add(this);
    }

    protected override void OnDisable()
    {
        var at = running.IndexOf(this);
        if (at >= 0) running[at] = null;
    }

    void Advance(float dt)
    {
        for (var i = 0; i < count; i++) ages[i] += dt;
        while (count > 0 && ages[count - 1] > Seconds) count--;
        var now = Node.WorldPosition;
        // A node that moved less than 0.001 adds no point, so a resting trail ages away.
        if (count > 0 && Vector2.DistanceSquared(points[0], now) < 1e-6f) return;
        count = Math.Min(count + 1, Most);
        // Makes room at the front; when 32 points are held, the oldest falls out.
        Array.Copy(points, 0, points, 1, count - 1);
        Array.Copy(ages, 0, ages, 1, count - 1);
        (points[0], ages[0]) = (now, 0);
    }

    public override void Draw(DrawList list, in DrawState state)
    {
        if (count < 2 || !Matrix3x2.Invert(Node.World, out var back)) return;
        // Undoes the node's own transform, since the points are in world space already.
        var m = back * state.ToScreen;
        var region = Solid.Region;
        if (region.IsEmpty) return;
        // One spot of the plain region for the whole ribbon, so its colour comes from the tint
        // alone.
        var uv = new Vector2(region.U0, region.V0);
        var half = Width / 2 * MatrixMath.ScaleOf(state.ToScreen);
        DrawVertex a = default, b = default;
        for (var i = 0; i < count; i++)
        {
            var k = Math.Min(1, ages[i] / Seconds);
            var at = m.Apply(points[i].X, points[i].Y);
            // Direction between the two neighbours, or from the point itself at either end.
            var along = m.Apply(points[Math.Max(0, i - 1)].X, points[Math.Max(0, i - 1)].Y) - m.Apply(points[Math.Min(count - 1, i + 1)].X, points[Math.Min(count - 1, i + 1)].Y);
            var length = along.Length();
            // Across the direction, shrinking with age: along (10, 0), half 10 and k 0.5 give (0,
            // 5). Points that coincide get no width, which avoids dividing by zero.
            var side = length > 0.001f ? new Vector2(-along.Y, along.X) * (half * (1 - k) / length) : default;
            var tint = DrawList.Tint(Color.Lerp(Color, End, k), state);
            tint.W *= 1 - Add;
            DrawVertex c = new(at + side, tint, uv), d = new(at - side, tint, uv);
            if (i > 0)
            {
                // a and b are the previous point's two edges; both triangles share the diagonal
                // from b to c.
                list.Triangle(region.Page, a, b, c, state.Clip);
                list.Triangle(region.Page, b, d, c, state.Clip);
            }
            (a, b) = (c, d);
        }
    }
}

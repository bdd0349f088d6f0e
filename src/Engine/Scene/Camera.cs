namespace Halvost.Engine;

/// <summary>
/// Looks at the world straight on. Several can draw over each other, lower <see cref="Depth"/> first; each sees the
/// layers of its mask. Switching one off stops its drawing, never the simulation.
/// </summary>
public sealed class Camera : Component
{
    static readonly List<Camera> active = [];
    static bool unsorted;

    int depth;

    /// <summary>The camera that canvases use when they name none.</summary>
    public static Camera? Main { get; set; }

    /// <summary>Active cameras in drawing order.</summary>
    public static IReadOnlyList<Camera> All
    {
        get
        {
            if (unsorted) active.Sort((a, b) => a.depth.CompareTo(b.depth));
            unsorted = false;
            return active;
        }
    }

    public int Depth { get => depth; set { depth = value; unsorted = true; } }

    /// <summary>One bit a layer.</summary>
    public int CullingMask { get; set; } = ~0;

    /// <summary>Half the visible height in world units.</summary>
    public float OrthographicSize { get; set; } = 6.4f;

    /// <summary>The part of <see cref="Screen.View"/> that it fills, in fractions.</summary>
    public RectF Viewport { get; set; } = new(0, 0, 1, 1);

    protected override void OnEnable()
    {
        active.Add(this);
        unsorted = true;
        Main ??= this;
    }

    protected override void OnDisable() => active.Remove(this);

    protected override void OnDestroy()
    {
        if (Main == this) Main = null;
    }

    public RectF PixelRect
    {
        get
        {
            var v = Screen.View;
            return new(v.X + Viewport.X * v.Width, v.Y + Viewport.Y * v.Height, Viewport.Width * v.Width, Viewport.Height * v.Height);
        }
    }

    public float PixelsPerUnit => PixelRect.Height / (2 * OrthographicSize);

    /// <summary>World units to screen points (y up).</summary>
    public Matrix3x2 ToScreen
    {
        get
        {
            var r = PixelRect;
            var k = PixelsPerUnit;
            var at = Node.WorldPosition;
            return new(k, 0, 0, k, r.X + r.Width / 2 - at.X * k, r.Y + r.Height / 2 - at.Y * k);
        }
    }

    public Vector2 WorldToScreen(Vector2 world) => Vector2.Transform(world, ToScreen);

    public Vector2 ScreenToWorld(Vector2 screen) =>
        Matrix3x2.Invert(ToScreen, out var back) ? Vector2.Transform(screen, back) : Vector2.Zero;

    /// <summary>The point of a node's own rectangle under a screen point.</summary>
    public Vector2 ScreenToLocal(Vector2 screen, Node node) => node.WorldToLocal(ScreenToWorld(screen));

    internal static void Reset()
    {
        active.Clear();
        Main = null;
    }
}

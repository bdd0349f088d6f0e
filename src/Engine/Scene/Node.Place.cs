namespace Halvost.Engine;

// Where a node is. Local positions are the pivot's, measured from the parent's pivot, y up.
public sealed partial class Node
{
    Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f), anchored, sizeDelta, scale = Vector2.One;
    double rotation;
    Vector2 size, local;
    Matrix3x2 world = Matrix3x2.Identity;
    bool stale = true;

    /// <summary>Fractions of the parent's rectangle that the corners hold on to.</summary>
    public Vector2 AnchorMin { get => anchorMin; set { if (anchorMin != value) { anchorMin = value; MarkMoved(); } } }
    public Vector2 AnchorMax { get => anchorMax; set { if (anchorMax != value) { anchorMax = value; MarkMoved(); } } }

    /// <summary>The point of the own rectangle that is placed, turned and scaled about.</summary>
    public Vector2 Pivot { get => pivot; set { if (pivot != value) { pivot = value; MarkMoved(); } } }

    /// <summary>The pivot's distance from its anchor point.</summary>
    public Vector2 AnchoredPosition { get => anchored; set { if (anchored != value) { anchored = value; MarkMoved(); } } }

    /// <summary>Size beyond what the anchors span; the plain size when they span nothing.</summary>
    public Vector2 SizeDelta { get => sizeDelta; set { if (sizeDelta != value) { sizeDelta = value; MarkMoved(); } } }

    /// <summary>Distance of the lower left corner from its anchor.</summary>
    public Vector2 OffsetMin
    {
        get => anchored - sizeDelta * pivot;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>Distance of the upper right corner from its anchor.</summary>
    public Vector2 OffsetMax
    {
        get => anchored + sizeDelta * (Vector2.One - pivot);
        set => SetOffsets(OffsetMin, value);
    }

    void SetOffsets(Vector2 min, Vector2 max)
    {
        SizeDelta = max - min;
        AnchoredPosition = min + sizeDelta * pivot;
    }

    /// <summary>Degrees, counterclockwise; goes on beyond 360.</summary>
    public double Rotation { get => rotation; set { if (rotation != value) { rotation = value; MarkMoved(); } } }
    public Vector2 LocalScale { get => scale; set { if (scale != value) { scale = value; MarkMoved(); } } }

    public Vector2 LocalPosition
    {
        get { Settle(); return local; }
        set => AnchoredPosition = anchored + (value - LocalPosition);
    }

    /// <summary>The rectangle's size in own units.</summary>
    public Vector2 Size
    {
        get { Settle(); return size; }
        set => SizeDelta = value - ParentSize * (anchorMax - anchorMin);
    }

    public float Width { get => Size.X; set => Size = new(value, Size.Y); }
    public float Height { get => Size.Y; set => Size = new(Size.X, value); }

    /// <summary>The own rectangle with the pivot at its origin.</summary>
    public RectF Rect
    {
        get { Settle(); return new(-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y); }
    }

    /// <summary>Own units to world units.</summary>
    public Matrix3x2 World { get { Settle(); return world; } }

    public Vector2 WorldPosition
    {
        get { Settle(); return new(world.M31, world.M32); }
        set => LocalPosition = parent is null ? value : parent.WorldToLocal(value);
    }

    /// <summary>The middle of the rectangle, wherever the pivot is.</summary>
    public Vector2 WorldCenter => LocalToWorld(Rect.Center);

    public double WorldRotation
    {
        get => rotation + (parent?.WorldRotation ?? 0);
        set => Rotation = value - (parent?.WorldRotation ?? 0);
    }

    public Vector2 WorldScale => scale * (parent?.WorldScale ?? Vector2.One);

    public Vector2 LocalToWorld(Vector2 point) => Vector2.Transform(point, World);

    public Vector2 WorldToLocal(Vector2 point) =>
        Matrix3x2.Invert(World, out var back) ? Vector2.Transform(point, back) : Vector2.Zero;

    /// <summary>Fills the parent: anchors at its corners, the given distance inside.</summary>
    public void Stretch(float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        (AnchorMin, AnchorMax) = (Vector2.Zero, Vector2.One);
        SetOffsets(new(left, bottom), new(-right, -top));
    }

    Vector2 ParentSize => parent?.Size ?? Vector2.Zero;

    void MarkMoved()
    {
        if (stale) return;
        stale = true;
        for (var i = 0; i < children.Count; i++) children[i].MarkMoved();
        if (sized) Resizes.Queue(this);
    }

    /// <summary>Some component wants to hear of a new size.</summary>
    internal void WatchSize()
    {
        if (sized) return;
        sized = true;
        Resizes.Queue(this);
    }
    bool sized;
    Vector2 toldSize;

    internal void TellSize()
    {
        if (IsDestroyed) return;
        var now = Size;
        if (now != toldSize)
        {
            toldSize = now;
            for (var i = 0; i < components.Count; i++) components[i].OnResized();
        }
        if (now == GivenSize) return;
        NoteOwnSize();
        parent?.Layout?.ChildResized(this);
    }

    void Settle()
    {
        if (!stale) return;
        stale = false;
        if (parent is { } up)
        {
            up.Settle();
            var span = up.size;
            size = sizeDelta + span * (anchorMax - anchorMin);
            local = (anchorMin + (anchorMax - anchorMin) * pivot - up.pivot) * span + anchored;
        }
        else (size, local) = (sizeDelta, anchored);

        var m = new Matrix3x2(scale.X, 0, 0, scale.Y, local.X, local.Y);
        if (rotation != 0)
        {
            var (sin, cos) = Math.SinCos(rotation % 360 * (Math.PI / 180));
            m = new((float)cos * scale.X, (float)sin * scale.X, -(float)sin * scale.Y, (float)cos * scale.Y, local.X, local.Y);
        }
        world = parent is null ? m : m * parent.world;
    }
}

/// <summary>Nodes whose size may have changed since the last time; told once before layout.</summary>
static class Resizes
{
    static List<Node> queue = [], running = [];

    public static void Queue(Node node) => queue.Add(node);

    public static void Run()
    {
        for (var rounds = 0; queue.Count > 0 && rounds < 8; rounds++)
        {
            (queue, running) = (running, queue);
            foreach (var node in running) node.TellSize();
            running.Clear();
        }
    }

    public static void Reset() => queue.Clear();
}

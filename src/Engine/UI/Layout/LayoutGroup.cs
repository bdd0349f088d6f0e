namespace Halvost.Engine;

public enum Alignment : byte { UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight }

/// <summary>
/// Places its active children. A child keeps its own size unless a <see cref="ContentFitter"/> or
/// <see cref="LayoutElement"/> on it, or the group, says otherwise.
/// </summary>
public abstract class LayoutGroup : Component
{
    readonly record struct Memory(int Stamp, Extent Extent);

    Memory width, height;

    public float PaddingLeft { get; set => Set(ref field, value); }
    public float PaddingRight { get; set => Set(ref field, value); }
    public float PaddingTop { get; set => Set(ref field, value); }
    public float PaddingBottom { get; set => Set(ref field, value); }

    /// <summary>Where children stand in the room that they leave free.</summary>
    public Alignment Align { get; set => Set(ref field, value); }

    /// <summary>The same distance on all sides.</summary>
    public float Padding { set => PaddingLeft = PaddingRight = PaddingTop = PaddingBottom = value; }

    internal virtual bool PlacesChildren => true;

    /// <summary>0, 0.5 or 1 from the left or the top.</summary>
    protected float AlignAlong(int axis) => (axis == 0 ? (int)Align % 3 : (int)Align / 3) * 0.5f;

    protected float Before(int axis) => axis == 0 ? PaddingLeft : PaddingTop;
    protected float Paddings(int axis) => axis == 0 ? PaddingLeft + PaddingRight : PaddingTop + PaddingBottom;
    protected float Length(int axis) => axis == 0 ? Node.Width : Node.Height;
    protected float Inner(int axis) => Math.Max(0, Length(axis) - Paddings(axis));

    protected static bool Counts(Node child) => child.ActiveSelf && child.Element is not { Enabled: true, Ignore: true };

    /// <summary>The only child that counts, if there is just one.</summary>
    internal Node? Single()
    {
        Node? only = null;
        foreach (var child in Node)
        {
            if (!Counts(child)) continue;
            if (only is not null) return null;
            only = child;
        }
        return only;
    }

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (Node is not null) Layout.MarkDirty(Node);
    }

    internal Extent Measured(int axis)
    {
        ref var memory = ref axis == 0 ? ref width : ref height;
        if (memory.Stamp != Layout.Stamp) memory = new(Layout.Stamp, Measure(axis));
        return memory.Extent;
    }

    internal abstract Extent Measure(int axis);
    internal abstract void Arrange(int axis);

    internal virtual void ChildResized(Node child)
    {
        if (IsActive && Counts(child)) Layout.MarkDirty(Node);
    }

    protected override void OnCreate()
    {
        (width, height) = (default, default);
        Node.WatchSize();
    }

    protected override void OnEnable()
    {
        WatchChildren();
        Layout.MarkDirty(Node);
    }

    protected internal override void OnResized()
    {
        // A size that a layout gave was followed by that layout.
        if (IsActive && Node.Size != Node.GivenSize) Layout.MarkDirty(Node);
    }

    protected internal override void OnChildrenChanged()
    {
        if (!IsActive) return;
        WatchChildren();
        Layout.MarkDirty(Node);
    }

    void WatchChildren()
    {
        foreach (var child in Node) child.WatchSize();
    }
}

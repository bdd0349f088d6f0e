namespace Halvost.Engine;

/// <summary>What a child asks of the layout above it. Below 0: nothing. All may be tweened.</summary>
public sealed class LayoutElement : Component
{
    public float MinWidth { get; set => Set(ref field, value); } = -1;
    public float MinHeight { get; set => Set(ref field, value); } = -1;
    public float PreferredWidth { get; set => Set(ref field, value); } = -1;
    public float PreferredHeight { get; set => Set(ref field, value); } = -1;
    public float MaxWidth { get; set => Set(ref field, value); } = -1;
    public float MaxHeight { get; set => Set(ref field, value); } = -1;

    /// <summary>Share of the length that is left over.</summary>
    public float FlexibleWidth { get; set => Set(ref field, value); } = -1;
    public float FlexibleHeight { get; set => Set(ref field, value); } = -1;

    /// <summary>The layout leaves the node alone.</summary>
    public bool Ignore
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Changed();
        }
    }

    internal (float Min, float Preferred, float Flexible, float Max) Along(int axis) => axis == 0
        ? (MinWidth, PreferredWidth, FlexibleWidth, MaxWidth)
        : (MinHeight, PreferredHeight, FlexibleHeight, MaxHeight);

    void Set(ref float field, float value)
    {
        if (field == value) return;
        field = value;
        Changed();
    }

    void Changed()
    {
        if (Node is null) return;
        if (Node.Parent is { } above) Layout.MarkDirty(above);
        Layout.MarkDirty(Node);
    }

    protected override void OnEnable() => Changed();
    protected override void OnDisable() => Changed();
}

/// <summary>Gives the node the size of its layout, text or picture. Inside a layout it tells that layout to do so.</summary>
public sealed class ContentFitter : Component
{
    public bool Width { get; set { field = value; Changed(); } }
    public bool Height { get; set { field = value; Changed(); } }

    /// <summary>What is scrolled is at least as high as its view.</summary>
    public bool FillsView { get; set { field = value; Changed(); } }

    internal bool Fits(int axis) => axis == 0 ? Width : Height;

    internal void Changed()
    {
        if (Node is not null) Layout.MarkDirty(Node);
    }

    protected override void OnCreate() => Node.WatchSize();
    protected override void OnEnable() => Changed();

    /// <summary>Another width makes another height.</summary>
    protected internal override void OnResized()
    {
        if (IsActive && Height && Node.Size != Node.GivenSize) Changed();
    }
}

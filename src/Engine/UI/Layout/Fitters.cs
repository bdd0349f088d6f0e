namespace Halvost.Engine;

public enum AspectMode : byte { WidthSetsHeight, HeightSetsWidth, FitInParent, CoverParent }

/// <summary>Keeps the node's proportions.</summary>
public sealed class AspectFitter : Component
{
    public AspectMode Mode { get; set { field = value; Apply(); } }

    /// <summary>Width to height.</summary>
    public float Ratio { get; set { field = value; Apply(); } } = 1;

    protected override void OnCreate() => Node.WatchSize();
    protected override void OnEnable() => Apply();
    protected internal override void OnResized() => Apply();

    void Apply()
    {
        if (Node is null || !IsActive || Ratio <= 0) return;
        switch (Mode)
        {
            case AspectMode.WidthSetsHeight:
                if (!Layout.IsDriven(Node)) Node.Height = Node.Width / Ratio;
                break;
            case AspectMode.HeightSetsWidth:
                Node.Width = Node.Height * Ratio;
                break;
            default:
                if (Node.Parent is not { } above) return;
                // Anchored to all of the parent, the node hears of the parent's changes.
                (Node.AnchorMin, Node.AnchorMax, Node.AnchoredPosition) = (Vector2.Zero, Vector2.One, Vector2.Zero);
                var wide = above.Width > above.Height * Ratio;
                Node.Size = wide == (Mode == AspectMode.FitInParent) ? new(above.Height * Ratio, above.Height) : new(above.Width, above.Width / Ratio);
                break;
        }
    }
}

/// <summary>Keeps the node's anchors inside the part of the screen that no notch covers.</summary>
public sealed class SafeArea : Component
{
    int version = -1;

    public bool ConformX { get; set; } = true;
    public bool ConformY { get; set; } = true;

    protected override void OnCreate()
    {
        version = -1;
        Node.WatchSize();
    }

    protected override void OnEnable() => Apply();
    protected internal override void OnResized() => Apply();

    void Apply()
    {
        if (version == Screen.Version) return;
        version = Screen.Version;
        RectF view = Screen.View, safe = Screen.SafeArea;
        if (view.Width <= 0 || view.Height <= 0) return;
        Vector2 min = (safe.Min - view.Min) / view.Size, max = (safe.Max - view.Min) / view.Size;
        Node.AnchorMin = new(ConformX ? min.X : 0, ConformY ? min.Y : 0);
        Node.AnchorMax = new(ConformX ? max.X : 1, ConformY ? max.Y : 1);
    }
}

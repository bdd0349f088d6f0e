using System.Numerics;

namespace Halvost.Engine;

public enum Alignment : byte { UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight }

/// <summary>Places its active children. Sizes stay the children's own, unless content or a <see cref="LayoutElement"/> says otherwise.</summary>
public abstract class LayoutGroup : Component
{
    public float PaddingLeft { get; set; }
    public float PaddingRight { get; set; }
    public float PaddingTop { get; set; }
    public float PaddingBottom { get; set; }
    public Alignment Align { get; set; }
}

public abstract class LineLayout : LayoutGroup
{
    public float Spacing { get; set; }

    /// <summary>Children in reversed order.</summary>
    public bool Reverse { get; set; }

    /// <summary>Children share the length equally.</summary>
    public bool Expand { get; set; }

    /// <summary>Children fill the breadth.</summary>
    public bool Stretch { get; set; }
}

public sealed class HorizontalLayout : LineLayout;

public sealed class VerticalLayout : LineLayout;

public sealed class GridLayout : LayoutGroup
{
    public Vector2 CellSize { get; set; } = new(100, 100);
    public Vector2 Spacing { get; set; }

    /// <summary>Cells in a row; 0 for as many as fit.</summary>
    public int Columns { get; set; }
}

/// <summary>What a child asks of the layout above it. Below 0: nothing.</summary>
public sealed class LayoutElement : Component
{
    public float MinWidth { get; set; } = -1;
    public float MinHeight { get; set; } = -1;
    public float PreferredWidth { get; set; } = -1;
    public float PreferredHeight { get; set; } = -1;
    public float MaxWidth { get; set; } = -1;
    public float MaxHeight { get; set; } = -1;

    /// <summary>Share of the length that is left over.</summary>
    public float FlexibleWidth { get; set; } = -1;
    public float FlexibleHeight { get; set; } = -1;
    public bool Ignore { get; set; }
}

/// <summary>Gives the node the size of its text or layout.</summary>
public sealed class ContentFitter : Component
{
    public bool Width { get; set; }
    public bool Height { get; set; }
}

public enum AspectMode : byte { WidthSetsHeight, HeightSetsWidth, FitInParent, CoverParent }

public sealed class AspectFitter : Component
{
    public AspectMode Mode { get; set; }

    /// <summary>Width to height.</summary>
    public float Ratio { get; set; } = 1;
}

/// <summary>Keeps the node's anchors inside the part of the screen that no notch covers.</summary>
public sealed class SafeArea : Component
{
    public bool ConformX { get; set; } = true;
    public bool ConformY { get; set; } = true;
}

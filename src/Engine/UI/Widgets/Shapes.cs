using System.Numerics;

namespace Halvost.Engine;

/// <summary>A line through points in own units.</summary>
public partial class LineGraphic : Graphic
{
    public List<Vector2> Points { get; set; } = [];
    public float Width { get; set; } = 4;

    /// <summary>Takes the points in threes after the first as two guides and an end of a curve.</summary>
    public bool Curve { get; set; }

    public override void Draw(DrawList list, in DrawState state) { }
}

/// <summary>A ring or, with a thickness of half the size, a pie.</summary>
public partial class RingGraphic : Graphic
{
    /// <summary>0 for a full disc.</summary>
    public float Thickness { get; set; }
    public float FillAmount { get; set; } = 1;

    /// <summary>Degrees from the top, clockwise, where it begins.</summary>
    public float Start { get; set; }

    public override void Draw(DrawList list, in DrawState state) { }
}

/// <summary>A hole in the <see cref="HoleMask"/> beside it, fitted to a target.</summary>
public partial class UnmaskArea : Component
{
    public float Radius { get; set; } = 16;

    /// <summary>Touches in the hole reach what lies below.</summary>
    public bool PassTouches { get; set; } = true;
}

/// <summary>An image with holes where active <see cref="UnmaskArea"/>s of the same parent are.</summary>
public partial class HoleMask : Image;

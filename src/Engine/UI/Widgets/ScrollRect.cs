using System.Numerics;

namespace Halvost.Engine;

public enum ScrollMovement : byte { Elastic, Clamped, Free }

/// <summary>Moves its content by drag, wheel and code. The content is cut off at the own rectangle.</summary>
public partial class ScrollRect : Component
{
    public Action<Vector2>? onValueChanged;

    /// <summary>The moved node; the first child unless set.</summary>
    public Node? Content { get; set; }
    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;
    public ScrollMovement Movement { get; set; }
    public bool Inertia { get; set; } = true;
    public Scrollbar? HorizontalBar { get; set; }
    public Scrollbar? VerticalBar { get; set; }
}

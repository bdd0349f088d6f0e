namespace Halvost.Engine;

public enum ScrollMovement : byte { Elastic, Clamped, Free }

/// <summary>
/// Moves its content by drag, wheel and code. The content is cut off at the own rectangle. It may change its size at any
/// time, and while nothing moves nothing runs.
/// </summary>
public partial class ScrollRect : Component
{
    /// <summary>At each move, with the new place.</summary>
    public Action<Vector2>? onValueChanged;

    /// <summary>The moved node; the first child unless set.</summary>
    public Node? Content
    {
        get => field ??= Node is { ChildCount: > 0 } ? Node[0] : null;
        set { field = value; Watch(); }
    }
    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;
    public ScrollMovement Movement { get; set; }
    public bool Inertia { get; set; } = true;
    public Scrollbar? HorizontalBar { get; set { field = value; Listen(); } }
    public Scrollbar? VerticalBar { get; set { field = value; Listen(); } }

    /// <summary>Canvas units a second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>Where the view stands: 0 at the left and bottom, 1 at the right and top.</summary>
    public Vector2 NormalizedPosition
    {
        get => new(HorizontalPosition, VerticalPosition);
        set { HorizontalPosition = value.X; VerticalPosition = value.Y; }
    }

    public float HorizontalPosition
    {
        get => Room(0) is > 0 and var room ? (ViewMin.X - ContentMin.X) / room : 0;
        set => JumpTo(0, value);
    }

    public float VerticalPosition
    {
        get => Room(1) is > 0 and var room ? (ViewMin.Y - ContentMin.Y) / room : 1;
        set => JumpTo(1, value);
    }

    void JumpTo(int axis, float to)
    {
        var room = Room(axis);
        if (Content is null || room <= 0) return;
        Stop();
        var wanted = (axis == 0 ? ViewMin.X : ViewMin.Y) - room * to;
        Move(axis == 0 ? new(wanted - ContentMin.X, 0) : new(0, wanted - ContentMin.Y));
    }

    /// <summary>Moves the content by so many units, as far as the ends allow.</summary>
    public void ScrollBy(Vector2 by)
    {
        Stop();
        Move(ToInside(Mask(by)));
    }

    /// <summary>Ends every motion where it is.</summary>
    public void Stop()
    {
        Velocity = Vector2.Zero;
        way = default;
        if (!dragging) ticker?.Stop();
    }

    /// <summary>Brings a descendant of the content to the middle of the view, as far as the ends allow.</summary>
    public void CenterOn(Node child, double seconds = 0, Action? done = null)
    {
        if (Content is not { } content) return;
        LayoutFirst(content);
        var at = Node.WorldToLocal(child.WorldCenter);
        Go(ToInside(Mask(Node.Rect.Center - at)), seconds, done);
    }

    /// <summary>Like setting <see cref="NormalizedPosition"/>, in a time.</summary>
    public void GoTo(Vector2 normalized, double seconds, Action? done = null)
    {
        if (Content is not { } content) return;
        LayoutFirst(content);
        Go(Mask(ViewMin - new Vector2(Room(0), Room(1)) * normalized - ContentMin), seconds, done);
    }

    static void LayoutFirst(Node content)
    {
        if (content.LayoutQueued || content.Layout is not null || content.Fitter is not null) Layout.Now(content);
    }
}

namespace Halvost.UI;

/// <summary>Draws the connection of two nodes with the line beside it: straight when one stands above the other, else bent.</summary>
public sealed class UILinePoints : Component
{
    LineGraphic Line => Node.GetOrAdd<LineGraphic>();

    /// <summary>Where a node is in the rectangle of another.</summary>
    public static Vector2 LocalToWorld(Node source, Node rectangle) => rectangle.WorldToLocal(source.WorldPosition);

    public void DrawLine(Node target, Node root, Color color, float size)
    {
        var line = Line;
        Vector2 from = Node.LocalPosition, to = LocalToWorld(target, root);
        line.Curve = !IsNear(to.X, from.X);
        if (line.Curve) line.Set(from, new(to.X / 2, to.Y), new(to.X, 0), to);
        else line.Set(from, to);
        (line.Width, line.Color) = (size, color);
    }

    /// <summary>Moves the line; with <paramref name="isTopbottom"/> only its end (up) or its beginning (down) moves upright.</summary>
    public void OffSetPos(float x, float y, bool isTopbottom)
    {
        var points = Line.Points;
        if (points.Count == 0) return;
        if (isTopbottom)
        {
            if (y > 0) points[^1] += new Vector2(0, y);
            else if (y < 0) points[0] += new Vector2(0, y);
            y = 0;
        }
        for (var i = 0; i < points.Count; i++) points[i] += new Vector2(x, y);
    }

    /// <summary>Whether the first node of a row stands right above the target.</summary>
    public bool IsLine(Node start, Node target) =>
        IsNear(LocalToWorld(start, target).X, Node.LocalPosition.X) && start.Name.EndsWith('1');

    // Positions that went through several scales differ in their last digits.
    static bool IsNear(float a, float b) => MathF.Abs(a - b) < Math.Max(0.01f, 1e-6f * Math.Max(MathF.Abs(a), MathF.Abs(b)));
}

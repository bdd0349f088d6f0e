namespace Halvost.Tests.Engine.UI;

/// <summary>An empty canvas of 720 x 1280 units, one pixel to a unit, and a finger.</summary>
sealed class Sheet
{
    public readonly Node Root;
    public readonly DrawList List = new();

    public Sheet()
    {
        GameEngine.Reset();
        var camera = new Node("camera").Add(new Camera());
        Root = new Node("canvas");
        Root.Add(new Canvas { Camera = camera });
        GameEngine.Draw(List);
    }

    public Node Node(Node parent, string name, float width, float height, float x = 0, float y = 0) =>
        new(name, parent) { SizeDelta = new(width, height), AnchoredPosition = new(x, y) };

    public static void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++) GameEngine.Step(1 / 60.0);
    }

    /// <summary>The screen point of a place in a node's rectangle, given in fractions.</summary>
    public static Vector2 At(Node node, float x = 0.5f, float y = 0.5f)
    {
        var r = node.Rect;
        return Camera.Main!.WorldToScreen(node.LocalToWorld(new(r.X + r.Width * x, r.Y + r.Height * y)));
    }

    public static void Tap(Node node)
    {
        Input.Press(At(node));
        Step();
        Input.Release(At(node));
        Step();
    }

    public static void Drag(Vector2 from, Vector2 by, int steps = 10, bool release = true)
    {
        Input.Press(from);
        Step();
        for (var i = 1; i <= steps; i++)
        {
            Input.Move(from + by * i / steps);
            Step();
        }
        if (!release) return;
        Input.Release(from + by);
        Step();
    }
}

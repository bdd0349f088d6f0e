namespace Halvost.Battle;

/// <summary>
/// The nodes of the main battle's scene. They lie in a space where a unit is a hundredth of a scene unit, as in the
/// rules; the road's line is at height 0.
/// </summary>
public static class BattleScene
{
    public const string Path = "Assets/Res/Prefabs/Battle/Battle.prefab";

    /// <summary>Cameras of windows leave it out.</summary>
    public const int Layer = 8;

    /// <summary>Height of the road above the lower edge of the canvas.</summary>
    public const float RoadHeight = 708;

    public static Node Create(string name = "Battle", int layer = Layer)
    {
        var root = new Node(name) { LocalScale = new(1 / Screen.UnitsPerWorld), Layer = layer };
        root.Add(new SortRoot());
        new Node("CameraHandle", root);
        Part(root, "Scene");
        Part(root, "Units");
        Part(root, "Bullets");
        Part(root, "Skills");
        Part(root, "Front");
        Part(root, "Signs");
        return root;
    }

    /// <summary>Makes the picture as wide as the canvas, from what windows cover to the upper edge.</summary>
    /// <param name="coveredHeight">Canvas units at the lower edge.</param>
    /// <returns>The middle of the picture, above the road.</returns>
    public static float Fit(Camera camera, float coveredHeight)
    {
        var height = Screen.View.Height / Screen.Scale;
        var shown = height - coveredHeight;
        camera.Viewport = new(0, coveredHeight / height, 1, shown / height);
        camera.OrthographicSize = shown / 2 / Screen.UnitsPerWorld;
        return height / 2 + coveredHeight / 2 - RoadHeight;
    }

    static void Part(Node root, string name) => new Node(name, root) { SizeDelta = Vector2.Zero };
}

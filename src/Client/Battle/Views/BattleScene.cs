using System.Numerics;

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

    public static Node Create()
    {
        var root = new Node("Battle") { LocalScale = new(1 / Screen.UnitsPerWorld), Layer = Layer };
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

    static void Part(Node root, string name) => new Node(name, root) { SizeDelta = Vector2.Zero };
}

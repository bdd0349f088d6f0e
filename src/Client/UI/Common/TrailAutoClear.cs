namespace Halvost.UI;

/// <summary>Things from a pool come back without the trails of their last flight.</summary>
public sealed class TrailAutoClear : Component
{
    protected override void OnDisable() => Clear(Node);

    static void Clear(Node node)
    {
        node.Get<TrailGraphic>()?.Clear();
        foreach (var child in node) Clear(child);
    }
}

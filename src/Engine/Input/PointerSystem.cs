namespace Halvost.Engine;

/// <summary>What components need to hand events on: who lies under a point, who takes an event, and giving it to them.</summary>
public static class PointerSystem
{
    static readonly PointerEvent noPointer = new();

    /// <summary>The node that keys and typed text belong to.</summary>
    public static Node? Selected { get; private set; }

    /// <summary>Everything under a screen point that takes touches, topmost first.</summary>
    public static void RaycastAll(Vector2 screen, List<RaycastHit> hits) => SceneView.Raycast(screen, hits);

    /// <summary>The node itself or its nearest ancestor with an active handler of that kind.</summary>
    public static Node? GetHandler(Node? node, PointerKind kind)
    {
        for (var at = node; at is not null; at = at.Parent)
            if (CanHandle(at, kind)) return at;
        return null;
    }

    public static bool CanHandle(Node node, PointerKind kind)
    {
        var components = node.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i].IsActive && PointerKinds.Takes(components[i], kind)) return true;
        return false;
    }

    /// <summary>
    /// Gives the event to the active handlers of this very node. They may close and destroy what they like meanwhile.
    /// False: none was there.
    /// </summary>
    public static bool Execute(Node? node, PointerKind kind, PointerEvent? e = null)
    {
        if (node is null || node.IsDestroyed) return false;
        var taken = false;
        for (var i = 0; i < node.Components.Count; i++)
        {
            var c = node.Components[i];
            if (!c.IsActive || !PointerKinds.Takes(c, kind)) continue;
            taken = true;
            try { PointerKinds.Call(c, kind, e ?? noPointer); }
            catch (Exception error) { Log.Exception(error, $"{kind} on {node.Path}"); }
        }
        return taken;
    }

    /// <summary>Gives the event to the node or its nearest ancestor that takes it, and tells which one did.</summary>
    public static Node? ExecuteUpward(Node? node, PointerKind kind, PointerEvent? e = null)
    {
        var handler = GetHandler(node, kind);
        return Execute(handler, kind, e) ? handler : null;
    }

    public static void Select(Node? node)
    {
        if (node == Selected) return;
        var before = Selected;
        Selected = node;
        Execute(before, PointerKind.Deselect);
        // The node left may have selected another one in its answer.
        if (Selected == node) Execute(node, PointerKind.Select);
    }

    internal static void Reset() => Selected = null;
}

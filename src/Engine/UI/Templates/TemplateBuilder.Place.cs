namespace Halvost.Engine;

// What every element understands: its place and its look.
public static partial class TemplateBuilder
{
    static void Place(Node node, TemplateValues v, bool inLayout, bool fills)
    {
        var placed = v.Has("at") || v.Has("anchor") || v.Has("size") || v.Has("w") || v.Has("h");
        var sprite = v.Text("sprite") is { Length: > 0 } name ? Templates.Sprites?.Invoke(name) : null;
        if (v.Has("inset") && !v.Has("anchor"))
        {
            var e = v.Edges("inset");
            node.Stretch(e.X, e.Y, e.Z, e.W);
        }
        else if (placed || inLayout || sprite is { Border: var b } && b == default)
        {
            var (min, max) = v.Read("anchor", (new Vector2(0.5f), new Vector2(0.5f)), Anchors);
            (node.AnchorMin, node.AnchorMax) = (min, max);
            node.Pivot = new(min.X == max.X ? min.X : 0.5f, min.Y == max.Y ? min.Y : 0.5f);
            var size = v.Has("size") ? v.Pair("size") : sprite?.Size ?? node.SizeDelta;
            if (v.Has("w")) size.X = v.Number("w");
            if (v.Has("h")) size.Y = v.Number("h");
            var at = v.Pair("at");
            // Distances count inward from the edge that is held.
            if (min.X == 1) at.X = -at.X;
            if (min.Y == 1) at.Y = -at.Y;
            var inset = v.Edges("inset");
            if (min.X != max.X) (size.X, at.X) = (-inset.X - inset.Z, (inset.X - inset.Z) / 2);
            if (min.Y != max.Y) (size.Y, at.Y) = (-inset.Y - inset.W, (inset.Y - inset.W) / 2);
            (node.SizeDelta, node.AnchoredPosition) = (size, at);
        }
        else if (fills) node.Stretch();

        if (v.Has("pivot"))
        {
            // The rectangle stays where it is; only its point of turning and scaling moves.
            var pivot = v.Pair("pivot");
            node.AnchoredPosition += node.SizeDelta * (pivot - node.Pivot);
            node.Pivot = pivot;
        }
        if (v.Has("rotate")) node.Rotation = v.Number("rotate");
        if (v.Has("scale")) node.LocalScale = v.Pair("scale");
        if (v.Has("layer")) node.Layer = v.Whole("layer");
        if (inLayout || v.Flag("free") || v.Has("min") || v.Has("prefer") || v.Has("max") || v.Has("flex")) Ask(node, v);
    }

    static void Ask(Node node, TemplateValues v)
    {
        if (!v.Has("min") && !v.Has("max") && !v.Has("prefer") && !v.Has("flex") && !v.Has("free")) return;
        var none = new Vector2(-1);
        var (min, max, prefer) = (v.Pair("min", none), v.Pair("max", none), v.Pair("prefer", none));
        var flex = v.Pair("flex", none);
        node.Add(new LayoutElement
        {
            MinWidth = min.X, MinHeight = min.Y, MaxWidth = max.X, MaxHeight = max.Y, PreferredWidth = prefer.X, PreferredHeight = prefer.Y,
            FlexibleWidth = flex.X, FlexibleHeight = flex.Y, Ignore = v.Flag("free"),
        });
    }

    /// <summary>"top", "bottom-left", "center", "stretch", "top-stretch": an axis that no word names is stretched or centred.</summary>
    static (Vector2 Min, Vector2 Max) Anchors(string text)
    {
        float? x = null, y = null;
        var stretch = false;
        foreach (var word in text.Split('-', ' '))
            switch (word)
            {
                case "left": x = 0; break;
                case "center": x = 0.5f; break;
                case "right": x = 1; break;
                case "bottom": y = 0; break;
                case "middle": y = 0.5f; break;
                case "top": y = 1; break;
                case "stretch": stretch = true; break;
                default: throw new FormatException($"\"{word}\" is no anchor");
            }
        return stretch
            ? (new(x ?? 0, y ?? 0), new(x ?? 1, y ?? 1))
            : (new(x ?? 0.5f, y ?? 0.5f), new(x ?? 0.5f, y ?? 0.5f));
    }

    static void Look(Node node, TemplateValues v)
    {
        if (v.Has("sprite") && node.Graphic is null) node.Add(MakeImage(v));
        if (node.Graphic is { } graphic && v.Has("touch")) graphic.RaycastTarget = v.Flag("touch");
        if ((v.Has("alpha") || v.Has("blocks")) && node.Group is null) node.Add(new CanvasGroup());
        if (node.Group is { } group)
        {
            group.Alpha = v.Number("alpha", 1);
            group.BlocksRaycasts = v.Flag("blocks", true);
        }
        // An animation's clip is what it plays.
        if (v.Tag is not ("DAnim" or "Anim" or "Animt") && v.Flag("clip")) node.Add(new ClipArea());
        if (v.Has("sort")) node.GetOrAdd<SortRoot>().SortOrder = v.Whole("sort");
        if (v.Flag("safe")) node.Add(new SafeArea());
    }
}

namespace Halvost.Game;

/// <summary>A window or cell template, an effect, or a picture, of which instances can be made.</summary>
public sealed record AssetTemplate(Func<Node, Node> Create);

/// <summary>Where the assets of the game's package are found by path.</summary>
static class AssetSource
{
    public static async ValueTask<object?> Load(string path)
    {
        if (Templates.Exists(path))
        {
            Templates.Prepare(path);
            return new AssetTemplate(under => Templates.Create(path, under));
        }
        if (Effects.Has(path))
            return new AssetTemplate(under =>
            {
                var node = new Node(Templates.NameOf(path), under);
                node.Add(new UIEffectView());
                return node;
            });
        if (Templates.Sprites?.Invoke(path) is { } sprite) return sprite;
        if (Sound.Clips?.Invoke(path) is { } clip) return clip;
        // What is left is a figure; one that is missing is replaced by a ball.
        return Figures.Source is null ? null : await Figures.Load(path);
    }
}

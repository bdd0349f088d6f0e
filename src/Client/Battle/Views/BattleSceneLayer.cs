namespace Halvost.Battle;

/// <summary>Scenery at one distance: pictures side by side without end, made as far as one can see.</summary>
public sealed class BattleSceneLayer : Graphic
{
    /// <summary>Order of the layer that units stand on.</summary>
    public const int Road = 50;

    // Pictures of the sky and the road are laid over one another's edge, or a gap would show.
    const int overlap = 10;

    readonly record struct Item(Sprite Sprite, double Pos);

    readonly Queue<Item> items = new();
    readonly List<int> nextGroupItems = [];
    SceneLayer cfg = new();
    Sprite?[] sprites = [];
    int width;

    /// <summary>How far the layer has gone past, and where its next picture begins.</summary>
    double curPos, pointPos;

    /// <summary>What stands behind the road is seen through the air between.</summary>
    const float air = 0.62f;

    /// <summary>All that a place is made of.</summary>
    /// <param name="behind">Under the units, like the road.</param>
    public static IEnumerable<BattleSceneLayer> CreateAll(CfgScene scene, Node behind, Node front, int width)
    {
        var light = new Color(scene.EnvironmentColor.X / 255, scene.EnvironmentColor.Y / 255, scene.EnvironmentColor.Z / 255);
        List<BattleSceneLayer> all = [.. scene.Layers.Select(layer => Create(layer, layer.Order > Road ? front : behind, layer.Order == 0 ? Color.White : light, width))];
        SceneWeather.Show(scene, front);
        return all;
    }

    static BattleSceneLayer Create(SceneLayer cfg, Node root, Color light, int width)
    {
        // Room for the camera to shake.
        width += 2 * (int)BattleCameraMgr.ShakeWidth;
        if (cfg.Order is > 20 and < Road) light = light.WithAlpha(air);
        var layer = new Node($"{cfg.Order}", root) { AnchoredPosition = new(0, cfg.AnchorHeight) }.Add(new BattleSceneLayer { cfg = cfg, width = width, Color = light, RaycastTarget = false });
        layer.sprites = [.. cfg.Items.Select(name => Templates.Sprites?.Invoke(name))];
        layer.Scroll(0);
        return layer;
    }

    /// <param name="delta">Of the camera, in hundredths of a scene unit.</param>
    public void Scroll(long delta)
    {
        curPos += delta * cfg.Rate / 100.0;
        Fill();
        while (items.TryPeek(out var first) && first.Pos + first.Sprite.Size.X < curPos) items.Dequeue();
    }

    void Fill()
    {
        if (Array.TrueForAll(sprites, s => s is null)) return;
        while (pointPos <= curPos + width)
        {
            if (nextGroupItems.Count == 0)
            {
                for (var i = 0; i < sprites.Length; i++) nextGroupItems.Insert(Random.Shared.Next(i + 1), i);
            }
            var sprite = sprites[nextGroupItems[^1]];
            nextGroupItems.RemoveAt(nextGroupItems.Count - 1);
            if (sprite is null) continue;
            items.Enqueue(new(sprite, pointPos));
            pointPos += cfg.ItemGap.Value + sprite.Size.X - (cfg.Order is 0 or Road ? overlap : 0);
        }
    }

    public override void Draw(DrawList list, in DrawState state)
    {
        var left = curPos + width / 2.0;
        // The sky reaches the upper edge of the tallest window.
        var least = cfg.Order == 0 && Matrix3x2.Invert(state.ToScreen, out var back) ? Vector2.Transform(Vector2.Zero, back).Y : 0;
        foreach (var (sprite, pos) in items)
        {
            var height = Math.Max(sprite.Size.Y, least);
            list.Sprite(sprite, new((float)(pos - left), -sprite.Pivot.Y * height, sprite.Size.X, height), Color, state);
        }
    }
}

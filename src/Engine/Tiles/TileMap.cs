namespace Halvost.Engine;

/// <summary>
/// Three layers of sprites on one grid, whose rows go down without end. Cell (0, 0) has its lower left corner at the
/// node's own point; y grows upward, so deeper rows have lower numbers.
/// </summary>
public sealed class TileMap : Graphic
{
    public const int Layers = 3;

    readonly Dictionary<int, Sprite?[]> rows = [];
    int columns = 6;

    public int Columns
    {
        get => columns;
        set
        {
            columns = value;
            rows.Clear();
        }
    }

    /// <summary>Side of a cell in own units.</summary>
    public float CellSize { get; set; } = 100;

    /// <summary>By layer: what lies on the tiles may leave their edges free.</summary>
    public float[] LayerScales { get; } = [1, 1, 1];

    /// <summary>Only what lies in this node's rectangle is drawn: a window onto the map that moves with the camera.</summary>
    public Node? Mask { get; set; }

    /// <summary>Puts a sprite into a cell; none empties it.</summary>
    public void SetTile(int layer, int x, int y, Sprite? sprite)
    {
        if ((uint)x >= (uint)columns || (uint)layer >= Layers) throw new ArgumentOutOfRangeException(nameof(x), $"({x}, {y}) of layer {layer} is not on the map");
        if (!rows.TryGetValue(y, out var row))
        {
            if (sprite is null) return;
            rows[y] = row = new Sprite?[columns * Layers];
        }
        row[layer * columns + x] = sprite;
    }

    public Sprite? GetTile(int layer, int x, int y) =>
        (uint)x < (uint)columns && (uint)layer < Layers && rows.TryGetValue(y, out var row) ? row[layer * columns + x] : null;

    public bool HasTile(int layer, int x, int y) => GetTile(layer, x, y) is not null;

    public void ClearAllTiles() => rows.Clear();

    /// <summary>Forgets the rows above one that nobody will see again.</summary>
    public void ClearAbove(int y)
    {
        foreach (var row in rows.Keys)
            if (row > y) rows.Remove(row);
    }

    /// <summary>The cell's middle in world units.</summary>
    public Vector2 CellToWorld(int x, int y) => Node.LocalToWorld(CellToLocal(x, y));
    public Vector2 CellToLocal(int x, int y) => new((x + 0.5f) * CellSize, (y + 0.5f) * CellSize);

    public (int X, int Y) WorldToCell(Vector2 world)
    {
        var p = Node.WorldToLocal(world) / CellSize;
        return ((int)MathF.Floor(p.X), (int)MathF.Floor(p.Y));
    }

    public override bool Hits(Vector2 local) => local.X >= 0 && local.X < columns * CellSize && rows.ContainsKey((int)MathF.Floor(local.Y / CellSize));

    public override void Draw(DrawList list, in DrawState state)
    {
        if (rows.Count == 0 || !Matrix3x2.Invert(state.ToScreen, out var back)) return;
        var own = state;
        if (Mask is { IsDestroyed: false } mask && Matrix3x2.Invert(Node.World, out var home))
        {
            var m = mask.World * home * state.ToScreen;
            Vector2 a = m.Apply(mask.Rect.X, mask.Rect.Y), b = m.Apply(mask.Rect.Right, mask.Rect.Top);
            own.Clip = state.Clip.Intersect(RectF.FromMinMax(Vector2.Min(a, b), Vector2.Max(a, b)));
        }
        // Rows between the corners of what may be drawn.
        float y0 = float.MaxValue, y1 = float.MinValue;
        foreach (var corner in (ReadOnlySpan<Vector2>)[own.Clip.Min, own.Clip.Max, new(own.Clip.X, own.Clip.Top), new(own.Clip.Right, own.Clip.Y)])
        {
            var y = Vector2.Transform(corner, back).Y / CellSize;
            (y0, y1) = (Math.Min(y0, y), Math.Max(y1, y));
        }
        int from = (int)MathF.Floor(Math.Max(y0, -1e6f)), to = (int)MathF.Ceiling(Math.Min(y1, 1e6f));
        if (to - from > 4096) return;
        for (var layer = 0; layer < Layers; layer++)
            for (var y = to; y >= from; y--)
            {
                if (!rows.TryGetValue(y, out var row)) continue;
                for (var x = 0; x < columns; x++)
                    if (row[layer * columns + x] is { } sprite)
                        list.Sprite(sprite, Place(sprite, LayerScales[layer], x, y), Color, own);
            }
    }

    /// <summary>Pictures as large as a cell fill it, others keep their size in its middle.</summary>
    RectF Place(Sprite sprite, float scale, int x, int y)
    {
        var size = sprite.Size * (scale * CellSize / 100);
        return new((x + 0.5f) * CellSize - size.X / 2, (y + 0.5f) * CellSize - size.Y / 2, size.X, size.Y);
    }
}

namespace Halvost.Game;

/// <summary>A line of type, drawn as plainly as can be: what the fonts themselves give.</summary>
sealed class SpecimenLine : Graphic
{
    public string Text { get; set; } = "";
    public float Size { get; set; } = 32;
    public FontWeight Weight { get; set; }
    public Color Outline { get; set; } = Color.Clear;
    public float OutlineWidth { get; set; }

    public override void Draw(DrawList list, in DrawState state)
    {
        if (OutlineWidth > 0) Draw(list, state, OutlineWidth, Outline);
        Draw(list, state, 0, Color);
    }

    void Draw(DrawList list, in DrawState state, float outline, Color color)
    {
        var scale = state.ToScreen.M11;
        var pen = Vector2.Transform(new Vector2(Node.Rect.X, Node.Rect.Y), state.ToScreen);
        var tint = DrawList.Tint(color, state);
        foreach (var rune in Text.EnumerateRunes())
        {
            var image = Glyphs.Source.Raster(rune.Value, Weight, Size * scale, outline * scale);
            float x = MathF.Round(pen.X) + image.OffsetX, y = MathF.Round(pen.Y) + image.OffsetY, r = x + image.Width, b = y + image.Height;
            if (!image.Region.IsEmpty) list.Quad(image.Region, new(x, y), new(r, y), new(r, b), new(x, b), tint, state.Clip);
            pen.X += Glyphs.Source.Measure(rune.Value, Weight).Advance * Size * scale;
        }
    }
}

sealed class SpecimenPicture : Graphic
{
    public Sprite Sprite { get; set; } = SpecimenShapes.Square;

    public override void Draw(DrawList list, in DrawState state) => list.Sprite(Sprite, Node.Rect, Color, state);
}

/// <summary>Shapes made on the spot, so that specimens need no content.</summary>
sealed class SpecimenShapes(int size, Func<float, float, float> cover) : IPixelSource
{
    public static readonly Sprite Square = new("square", new(8, 8), new SpecimenShapes(8, (_, _) => 1));
    public static readonly Sprite Ball = new("ball", new(64, 64), new SpecimenShapes(64, (x, y) => 31 - MathF.Sqrt((x - 32) * (x - 32) + (y - 32) * (y - 32))));

    public int Width => size;
    public int Height => size;

    public void Read(Span<byte> rgba)
    {
        for (var i = 0; i < size * size; i++)
            rgba.Slice(i * 4, 4).Fill((byte)(255 * Math.Clamp(cover(i % size + 0.5f, i / size + 0.5f), 0, 1)));
    }
}

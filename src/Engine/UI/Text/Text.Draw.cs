namespace Halvost.Engine;

// Quads. All outlines are drawn before all fills, so that no letter covers its neighbour.
public sealed partial class Text
{
    /// <summary>Draws at one scale after which glyphs are made for exactly that scale.</summary>
    const int Steady = 8;

    /// <summary>A letter and its outline take as long to draw as so many pixels to unpack.</summary>
    const int LetterCost = 1 << 13;

    sealed class Pictures
    {
        public GlyphImage[] Fill = [], Outline = [];
        public GlyphImage DotsFill, DotsOutline;
        public float Scale, Width;
        public int Generation = -1;
    }

    Pictures? pictures;
    bool stale = true;
    float lastScale;
    int sameScale;

    public override void Draw(DrawList list, in DrawState state)
    {
        Arrange();
        if (body.Count == 0) return;
        var m = state.ToScreen;
        var scale = MatrixMath.ScaleOf(m);
        if (scale <= 0 || IsOutside(state)) return;
        var made = ScaleToMake(scale);
        Renew(made);

        var p = pictures!;
        var rect = Node.Rect;
        var letters = body.Letters;
        var draw = state;
        draw.FillStrength = 0;
        Color fill = Flashed(Color, state), line = Flashed(OutlineColor.WithAlpha(OutlineColor.A * Color.A), state);
        // Whole pixels only where glyphs are shown as they were made.
        var pen = new Pen(m, rect.X + Shift, rect.Top, 1 / made, made == scale && m.M12 == 0 && m.M21 == 0 && m.M11 > 0);
        if (Outline > 0)
        {
            var tint = DrawList.Tint(line, draw);
            for (var i = 0; i < letters.Length; i++)
                if (!p.Outline[i].Region.IsEmpty && IsShown(i)) pen.Draw(list, p.Outline[i], letters[i], tint, state.Clip);
            if (hasDots) pen.Draw(list, p.DotsOutline, dots, tint, state.Clip);
        }
        var own = DrawList.Tint(fill, draw);
        for (var i = 0; i < letters.Length; i++)
        {
            ref var l = ref letters[i];
            if (l.Sprite is { } sprite && IsShown(i)) DrawSprite(list, sprite, l, rect, state);
            if (p.Fill[i].Region.IsEmpty || !IsShown(i)) continue;
            pen.Draw(list, p.Fill[i], l, l.HasColor ? DrawList.Tint(Flashed(l.Color.WithAlpha(l.Color.A * Color.A), state), draw) : own, state.Clip);
        }
        if (hasDots) pen.Draw(list, p.DotsFill, dots, own, state.Clip);
    }

    /// <summary>Letters that were cut off keep no place.</summary>
    bool IsShown(int letter) => !hasDots || letter < body.Lines[^1].End && (body.LineCount == 1 || InLine(letter));

    bool InLine(int letter)
    {
        foreach (ref var line in body.Lines)
            if (letter >= line.First && letter < line.End) return true;
        return false;
    }

    static Color Flashed(Color color, in DrawState state) =>
        state.FillStrength > 0 ? Color.Lerp(color, state.Fill.WithAlpha(color.A), state.FillStrength) : color;

    bool IsOutside(in DrawState state)
    {
        if (body.Count < 4) return false;
        float more = Outline + shownSize, width = Math.Max(arrangedWidth, body.NaturalWidth * shownSize), height = Math.Max(arrangedHeight, body.Height * shownSize);
        var c = Node.Rect.Center;
        var middle = state.ToScreen.Apply(c.X, c.Y);
        var reach = new Vector2(MathF.Sqrt(width * width + height * height) / 2 + more) * MatrixMath.ScaleOf(state.ToScreen);
        Vector2 min = middle - reach, max = middle + reach;
        return max.X <= state.Clip.X || max.Y <= state.Clip.Y || min.X >= state.Clip.Right || min.Y >= state.Clip.Top;
    }

    /// <summary>
    /// Pixels to a unit that glyphs are made for. While the label grows or shrinks they are stretched, or each frame
    /// would fill the atlas with a new size.
    /// </summary>
    float ScaleToMake(float scale)
    {
        if (scale == lastScale)
        {
            if (sameScale < Steady) sameScale++;
        }
        else (lastScale, sameScale) = (scale, 0);
        if (sameScale >= Steady) return scale;
        var rest = Screen.Scale;
        var ratio = scale / rest;
        if (MathF.Abs(ratio - 1) < 0.001f) return scale;
        while (ratio > 1.15f) (ratio, rest) = (ratio / 2, rest * 2);
        while (ratio < 0.5f) (ratio, rest) = (ratio * 2, rest / 2);
        return rest;
    }

    void Renew(float scale)
    {
        var p = pictures ??= new();
        var width = Outline * scale * Math.Min(1, shownSize / FontSize);
        if (!stale && p.Scale == scale && p.Width == width && Atlas.Holds(p.Generation, body.Count * LetterCost)) return;
        (stale, p.Scale, p.Width, p.Generation) = (false, scale, width, Atlas.Generation);
        if (p.Fill.Length < body.Count) p.Fill = new GlyphImage[body.Count + 8];
        if (Outline > 0 && p.Outline.Length < body.Count) p.Outline = new GlyphImage[body.Count + 8];
        var source = Glyphs.Source;
        var letters = body.Letters;
        for (var i = 0; i < letters.Length; i++)
        {
            ref var l = ref letters[i];
            var empty = l.Sprite is not null || l.Rune is ' ' or '\n' or 0x3000;
            var size = l.Size * shownSize * scale;
            p.Fill[i] = empty ? default : source.Raster(l.Rune, l.Weight, size, 0);
            if (Outline > 0) p.Outline[i] = empty ? default : source.Raster(l.Rune, l.Weight, size, width);
        }
        if (!hasDots) return;
        p.DotsFill = source.Raster(dots.Rune, dots.Weight, shownSize * scale, 0);
        if (Outline > 0) p.DotsOutline = source.Raster(dots.Rune, dots.Weight, shownSize * scale, width);
    }

    void DrawSprite(DrawList list, Sprite sprite, in Letter l, in RectF rect, in DrawState state)
    {
        float height = l.Size * shownSize, width = l.Width * shownSize;
        var bottom = rect.Top - l.Y + (font.Ascent - font.Descent) / 2 * shownSize - height / 2;
        list.Sprite(sprite, new(rect.X + Shift + l.X, bottom, width, height), Color.White.WithAlpha(Color.A), state);
    }

    readonly struct Pen(in Matrix3x2 m, float left, float top, float unit, bool snap)
    {
        readonly Matrix3x2 m = m;

        public void Draw(DrawList list, in GlyphImage g, in Letter l, Vector4 tint, in RectF clip)
        {
            if (g.Region.IsEmpty) return;
            if (snap)
            {
                var at = m.Apply(left + l.X, top - l.Y);
                float x = MathF.Round(at.X) + g.OffsetX, y = MathF.Round(at.Y) + g.OffsetY;
                list.Quad(g.Region, new(x, y), new(x + g.Width, y), new(x + g.Width, y + g.Height), new(x, y + g.Height), tint, clip);
                return;
            }
            float x0 = left + l.X + g.OffsetX * unit, y0 = top - l.Y - g.OffsetY * unit, x1 = x0 + g.Width * unit, y1 = y0 - g.Height * unit;
            list.Quad(g.Region, m.Apply(x0, y0), m.Apply(x1, y0), m.Apply(x1, y1), m.Apply(x0, y1), tint, clip);
        }
    }
}

using System.Runtime.CompilerServices;

namespace Halvost.Engine;

/// <summary>A rectangle with its origin at the lower left (canvas, y up) or upper left (pixels, y down).</summary>
public readonly record struct RectF(float X, float Y, float Width, float Height)
{
    public float Right => X + Width;
    public float Top => Y + Height;
    public Vector2 Min => new(X, Y);
    public Vector2 Max => new(Right, Top);
    public Vector2 Size => new(Width, Height);
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public bool Contains(Vector2 p) => p.X >= X && p.X < Right && p.Y >= Y && p.Y < Top;
    public bool Overlaps(in RectF o) => X < o.Right && o.X < Right && Y < o.Top && o.Y < Top;
    public RectF Inflate(float by) => new(X - by, Y - by, Width + 2 * by, Height + 2 * by);

    public RectF Intersect(in RectF o)
    {
        float x = Math.Max(X, o.X), y = Math.Max(Y, o.Y);
        return new(x, y, Math.Max(0, Math.Min(Right, o.Right) - x), Math.Max(0, Math.Min(Top, o.Top) - y));
    }

    public static RectF FromMinMax(Vector2 min, Vector2 max) => new(min.X, min.Y, max.X - min.X, max.Y - min.Y);
}

/// <summary>Straight (not premultiplied) colour, each channel 0 to 1.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1), Black = new(0, 0, 0), Clear = new(0, 0, 0, 0);

    public Color WithAlpha(float a) => new(R, G, B, a);

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public static Color Lerp(Color a, Color b, float t) =>
        new(a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t);

    /// <summary>What the vertices carry: the whole picture is drawn with premultiplied alpha.</summary>
    public Vector4 Premultiplied => new(R * A, G * A, B * A, A);

    /// <summary>Reads "#rgb", "#rrggbb" or "#rrggbbaa", with or without the sign.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = White;
        if (text.Length > 0 && text[0] == '#') text = text[1..];
        Span<int> digits = stackalloc int[8];
        if (text.Length is not (3 or 4 or 6 or 8)) return false;
        var wide = text.Length >= 6;
        for (var i = 0; i < text.Length; i++)
        {
            if (!char.IsAsciiHexDigit(text[i])) return false;
            digits[i] = Convert.ToInt32(text[i].ToString(), 16);
        }
        Span<float> c = stackalloc float[4];
        c[3] = 1;
        for (var i = 0; i < text.Length / (wide ? 2 : 1); i++)
            c[i] = (wide ? digits[i * 2] * 16 + digits[i * 2 + 1] : digits[i] * 17) / 255f;
        color = new(c[0], c[1], c[2], c[3]);
        return true;
    }

    public static Color Parse(string text) =>
        TryParse(text, out var c) ? c : throw new FormatException($"\"{text}\" is no colour");
}

internal static class MatrixMath
{
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Vector2 Apply(this in Matrix3x2 m, float x, float y) =>
        new(x * m.M11 + y * m.M21 + m.M31, x * m.M12 + y * m.M22 + m.M32);

    /// <summary>How many units one unit becomes along the longer axis.</summary>
    public static float ScaleOf(in Matrix3x2 m) =>
        MathF.Sqrt(Math.Max(m.M11 * m.M11 + m.M12 * m.M12, m.M21 * m.M21 + m.M22 * m.M22));
}

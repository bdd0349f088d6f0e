namespace Halvost.Game;

/// <summary>The quadratic curve that bullets and flying icons follow; the ratio is kept between 0 and 1.</summary>
public static class MathHelper
{
    public static Vector3 BezierFunc(Vector3 start, Vector3 top, Vector3 end, float ratio)
    {
        var (a, b, c) = Weights(ratio);
        return a * start + b * top + c * end;
    }

    public static Vector2 BezierFunc(Vector2 start, Vector2 top, Vector2 end, float ratio)
    {
        var (a, b, c) = Weights(ratio);
        return a * start + b * top + c * end;
    }

    public static float BezierFunc(float start, float top, float end, float ratio)
    {
        var (a, b, c) = Weights(ratio);
        return a * start + b * top + c * end;
    }

    static (float Start, float Top, float End) Weights(float ratio)
    {
        var t = Math.Clamp(ratio, 0, 1);
        return ((1 - t) * (1 - t), 2 * t * (1 - t), t * t);
    }
}

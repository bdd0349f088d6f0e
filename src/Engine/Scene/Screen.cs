namespace Halvost.Engine;

/// <summary>
/// The window as the game sees it. Screen points are pixels with the origin at the window's lower left, y up.
/// </summary>
public static class Screen
{
    /// <summary>The canvas that every window of the game is drawn on.</summary>
    public const float CanvasWidth = 720, CanvasHeight = 1280;

    /// <summary>Canvas units to one world unit.</summary>
    public const float UnitsPerWorld = 100;

    public static int Width { get; private set; } = 720;
    public static int Height { get; private set; } = 1280;

    /// <summary>
    /// The part the game plays on: all of a tall screen, a portrait strip in the middle of a wide one. The canvas is
    /// always 720 units wide and at least 1280 tall; what stays free at the sides is decorated.
    /// </summary>
    public static RectF View { get; private set; } = new(0, 0, 720, 1280);

    /// <summary>The part that no notch covers, within <see cref="View"/>.</summary>
    public static RectF SafeArea { get; private set; } = new(0, 0, 720, 1280);

    /// <summary>Pixels to one canvas unit.</summary>
    public static float Scale => View.Width / CanvasWidth;

    /// <summary>Rises at every change, so that a component can tell cheaply.</summary>
    public static int Version { get; private set; }

    /// <summary>A window of no size (minimised) keeps the measures it had.</summary>
    public static void Resize(int width, int height, RectF? safe = null)
    {
        if (width <= 0 || height <= 0) return;
        (Width, Height) = (width, height);
        var w = Math.Min(width, MathF.Round(height * CanvasWidth / CanvasHeight));
        View = new(MathF.Floor((width - w) / 2), 0, Math.Max(1, w), height);
        SafeArea = safe is { } s ? s.Intersect(View) : View;
        Version++;
    }
}

/*
 * Lets widget properties be animated by pairing each with a reader and a writer and handing the
 * pair to Tween.Run. A channel is given its widget at each read or write, so one static instance
 * serves all widgets of its type. The extension methods only pick the channel and pass on the end
 * value and the seconds; the start is not a parameter.
 */
namespace Halvost.Engine;

/// <summary>The properties of widgets that move.</summary>
public static class WidgetTweens
{
    static readonly TweenChannel<Image> fill = new(i => i.FillAmount, (i, v) => i.FillAmount = v);
    static readonly TweenChannel<Slider> slider = new(s => s.Value, (s, v) => s.Value = v);
    static readonly TweenChannel<ScrollRect>
        place = new(s => s.NormalizedPosition, (s, v) => s.NormalizedPosition = v),
        vertical = new(s => s.VerticalPosition, (s, v) => s.VerticalPosition = v),
        horizontal = new(s => s.HorizontalPosition, (s, v) => s.HorizontalPosition = v);
    /// <summary>
    /// Only X and Y are replaced, so the rectangle moves without its other values being written.
    /// The cast takes v as a vector, where the float channels let the same type convert to a
    /// number.
    /// </summary>
    static readonly TweenChannel<RawImage> uv = new(i => i.UvRect.Min, (i, v) => i.UvRect = i.UvRect with { X = ((Vector2)v).X, Y = ((Vector2)v).Y });
    static readonly TweenChannel<LayoutElement>
        width = new(e => e.PreferredWidth, (e, v) => e.PreferredWidth = v),
        height = new(e => e.PreferredHeight, (e, v) => e.PreferredHeight = v);

    public static Tween DoFillAmount(this Image image, float end, double seconds) => Tween.Run(image, fill, end, seconds);
    public static Tween DoValue(this Slider target, float end, double seconds) => Tween.Run(target, slider, end, seconds);
    public static Tween DoNormalizedPos(this ScrollRect scroll, Vector2 end, double seconds) => Tween.Run(scroll, place, end, seconds);
    public static Tween DoVerticalPos(this ScrollRect scroll, float end, double seconds) => Tween.Run(scroll, vertical, end, seconds);
    public static Tween DoHorizontalPos(this ScrollRect scroll, float end, double seconds) => Tween.Run(scroll, horizontal, end, seconds);

    /// <summary>Moves the texture rectangle's corner.</summary>
    public static Tween DoUv(this RawImage image, Vector2 end, double seconds) => Tween.Run(image, uv, end, seconds);
    public static Tween DoPreferredWidth(this LayoutElement element, float end, double seconds) => Tween.Run(element, width, end, seconds);
    public static Tween DoPreferredHeight(this LayoutElement element, float end, double seconds) => Tween.Run(element, height, end, seconds);
}

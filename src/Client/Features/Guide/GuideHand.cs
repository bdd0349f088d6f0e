namespace Halvost.UI;

/// <summary>The pointing hand of lessons and hints.</summary>
static class GuideHand
{
    /// <summary>Nearer to the lower edge of the screen the hand comes from above.</summary>
    const float Room = 80;

    /// <param name="turn">Degrees; 0 lets the hand find its side.</param>
    public static void Place(Node hand, Node target, float turn = 0)
    {
        hand.WorldPosition = target.WorldCenter;
        var screen = WindowManager.Desktop;
        var isLow = screen.WorldToLocal(hand.WorldPosition).Y < screen.Rect.Y + Room;
        hand.Rotation = turn == 0 && isLow ? 160 : turn;
    }

    /// <summary>Drags from one to the other, again and again, wherever they are.</summary>
    /// <param name="time">Seconds since it has begun.</param>
    public static void Drag(Node hand, Node from, Node to, double time)
    {
        const double rest = 0.3, move = 0.6;
        var way = (float)Math.Clamp((time % (rest + move + rest) - rest) / move, 0, 1);
        hand.WorldPosition = Vector2.Lerp(from.WorldCenter, to.WorldCenter, way * way * (3 - 2 * way));
    }
}

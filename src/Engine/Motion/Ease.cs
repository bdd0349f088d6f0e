/*
 * Turns the elapsed fraction of a motion into the fraction of the way covered; Clip.At applies it
 * between each two neighbouring values.
 */
namespace Halvost.Engine;

/// <summary>
/// The order matters: Apply finds the "in" form of a two-sided ease two places before it, as InQuad
/// before InOutQuad. Clip texts use these names, in any case.
/// </summary>
public enum Ease : byte
{
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InElastic, OutElastic, InOutElastic,
    InBack, OutBack, InOutBack,
    InBounce, OutBounce, InOutBounce,
}

public static class Eases
{
    /// <summary>
    /// With this Overshoot, InBack at 0.5 gives about -0.088, a step back before the start.
    /// </summary>
    const double Overshoot = 1.70158, Period = 0.3;

    /// <summary>The eased fraction of a fraction 0 to 1. Elastic and back leave that range on their way.</summary>
    public static double Apply(this Ease ease, double t) => t <= 0 ? 0 : t >= 1 ? 1 : ease switch
    {
        Ease.Linear => t,
        Ease.InSine => 1 - Math.Cos(t * Math.PI / 2),
        Ease.OutSine => Math.Sin(t * Math.PI / 2),
        Ease.InOutSine => (1 - Math.Cos(t * Math.PI)) / 2,
        Ease.InQuad => t * t,
        Ease.OutQuad => t * (2 - t),
        Ease.InCubic => t * t * t,
        Ease.OutCubic => 1 - Cube(1 - t),
        Ease.InQuart => t * t * t * t,
        Ease.OutQuart => 1 - (1 - t) * Cube(1 - t),
        Ease.InElastic => 1 - Elastic(1 - t),
        Ease.OutElastic => Elastic(t),
        Ease.InBack => t * t * ((Overshoot + 1) * t - Overshoot),
        Ease.OutBack => 1 - (1 - t) * (1 - t) * ((Overshoot + 1) * (1 - t) - Overshoot),
        Ease.InBounce => 1 - Bounce(1 - t),
        Ease.OutBounce => Bounce(t),
        // The two-sided ones are their "in" half followed by its mirror.
        _ => t < 0.5 ? Apply(ease - 2, t * 2) / 2 : 1 - Apply(ease - 2, 2 - t * 2) / 2,
    };

    static double Cube(double t) => t * t * t;

    /// <summary>
    /// Starts at 0, first reaches 1 at a quarter Period (0.075), then swings around it ever more
    /// weakly.
    /// </summary>
    static double Elastic(double t) => Math.Pow(2, -10 * t) * Math.Sin((t - Period / 4) * 2 * Math.PI / Period) + 1;

    /// <summary>
    /// Four arcs that meet at 1, since k is d squared. Each assignment shifts t before the second
    /// factor reads it: 0.5 gives 0.765625.
    /// </summary>
    static double Bounce(double t)
    {
        const double k = 7.5625, d = 2.75;
        return t < 1 / d ? k * t * t
            : t < 2 / d ? k * (t -= 1.5 / d) * t + 0.75
            : t < 2.5 / d ? k * (t -= 2.25 / d) * t + 0.9375
            : k * (t -= 2.625 / d) * t + 0.984375;
    }
}

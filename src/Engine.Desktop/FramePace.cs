using System.Diagnostics;
using static SDL.SDL3;

namespace Halvost.Engine.Desktop;

/// <summary>Holds the loop to 60 frames a second, asleep in between.</summary>
sealed class FramePace
{
    public const double Frame = 1.0 / 60;

    // A display that keeps the beat by itself is only caught when it stops doing so (a hidden window).
    const double LooseFrame = 1.0 / 66;

    // Seconds. On some systems the uptime goes on while the machine sleeps: that is no frame of hours.
    const double Sleep = 60;

    readonly long start = Stopwatch.GetTimestamp();
    double due, last, drift;

    double Now => Stopwatch.GetElapsedTime(start).TotalSeconds;

    /// <summary>Sleeps until the next frame is due.</summary>
    public void Wait(bool isDisplayInStep)
    {
        due += isDisplayInStep ? LooseFrame : Frame;
        var now = Now;
        if (due > now) SDL_DelayNS((ulong)((due - now) * 1e9));
        // Late frames are not made up for.
        else due = now;
    }

    /// <summary>
    /// Seconds for the coming step. Exact sixtieths while the real time stays near them, because the small unevenness
    /// of the measured time would show in the motion.
    /// </summary>
    public double Measure()
    {
        var now = Now;
        var elapsed = now - last;
        last = now;
        if (elapsed > Sleep) elapsed = Frame;
        drift += elapsed - Frame;
        if (Math.Abs(drift) < Frame / 2) return Frame;
        var dt = Math.Max(0, Frame + drift);
        drift = 0;
        return dt;
    }
}

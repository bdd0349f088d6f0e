namespace Halvost.Engine;

/// <summary>The clocks of the running frame. Doubles throughout: countdowns last days.</summary>
public static class Time
{
    /// <summary>Number of the running frame; 0 before the first step.</summary>
    public static long Frame { get; private set; }

    /// <summary>Seconds of this frame, times <see cref="Scale"/>.</summary>
    public static double DeltaTime { get; private set; }

    public static double UnscaledDeltaTime { get; private set; }

    /// <summary>Scaled seconds since the start.</summary>
    public static double Now { get; private set; }

    public static double UnscaledNow { get; private set; }

    /// <summary>Speed of the scaled clock from the next frame on; 0 stops it.</summary>
    public static double Scale
    {
        get;
        set => field = double.IsFinite(value) && value >= 0 ? value : throw new ArgumentOutOfRangeException(nameof(value));
    } = 1;

    /// <summary>Opens a frame; called by the engine's step only.</summary>
    public static void Advance(double dt)
    {
        Frame++;
        UnscaledDeltaTime = dt;
        DeltaTime = dt * Scale;
        UnscaledNow += UnscaledDeltaTime;
        Now += DeltaTime;
    }

    public static void Reset()
    {
        Frame = 0;
        DeltaTime = UnscaledDeltaTime = Now = UnscaledNow = 0;
        Scale = 1;
    }
}

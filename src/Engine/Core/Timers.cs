namespace Halvost.Engine;

/// <summary>
/// Fires at each interval after a start delay. Advanced only by its owner, at most one firing an update: what a long
/// step has beyond the interval is dropped. Compares with half a step of tolerance, or sums of 1/60 would fire late.
/// </summary>
/// <param name="interval">Seconds; 0 or less fires at every update.</param>
/// <param name="duration">Seconds after which a firing is the last one; 0 or less for no end.</param>
/// <param name="maxCount">Most firings; 0 or less for no end.</param>
public sealed class RepeatTimer(double delay, double interval, double duration = 0, int maxCount = 0)
{
    bool started;
    double waited;
    double gathered;

    /// <summary>Seconds since the delay ended.</summary>
    public double Elapsed { get; private set; }

    public int Count { get; private set; }

    public bool IsOver { get; private set; }

    /// <summary>Firings left; 0 when over or without a maximum.</summary>
    public int Remaining => IsOver || maxCount <= 0 ? 0 : maxCount - Count;

    /// <summary>Returns whether the timer fires in this update.</summary>
    public bool Update(double dt)
    {
        if (IsOver)
            return false;
        // The step that completes the delay counts towards the first interval too.
        if (!started && !(started = delay <= 0 || (waited += dt) + dt / 2 > delay))
            return false;
        Elapsed += dt;
        gathered += dt;
        if (interval > 0 && gathered + dt / 2 <= interval)
            return false;
        gathered = 0;
        Count++;
        IsOver = duration > 0 && Elapsed + dt / 2 > duration || maxCount > 0 && Count >= maxCount;
        return true;
    }

    public void Reset()
    {
        started = false;
        waited = gathered = Elapsed = 0;
        Count = 0;
        IsOver = false;
    }
}

/// <summary>Runs for a time. Advanced only by its owner; compares with half a step of tolerance.</summary>
/// <param name="duration">Seconds; 0 or less never ends.</param>
public sealed class DurationTimer(double delay, double duration)
{
    bool started;
    double waited;

    public DurationTimer(double duration) : this(0, duration) { }

    public double Elapsed { get; private set; }

    /// <summary>True from the update that reaches the duration.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Returns true up to and including the update that reaches the duration, false afterwards.</summary>
    public bool Update(double dt)
    {
        if (IsOver)
            return false;
        if (!started && !(started = delay <= 0 || (waited += dt) + dt / 2 > delay))
            return true;
        Elapsed += dt;
        IsOver = duration > 0 && Elapsed + dt / 2 > duration;
        return true;
    }

    public void Reset()
    {
        started = false;
        waited = Elapsed = 0;
        IsOver = false;
    }
}

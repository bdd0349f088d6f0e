namespace Halvost.Engine;

/// <summary>One animation on its track, from its order until something takes its place.</summary>
public sealed class FigureEntry
{
    internal FigureAnimation? Animation;
    internal double Played, MixTime;
    internal FigureEntry? Next, From;

    /// <summary>Empty when the entry only fades out what was before it.</summary>
    public string Name => Animation?.Name ?? "";
    public bool Loop { get; set; }
    public double Duration => Animation?.Seconds ?? 0;

    /// <summary>Where it is, in seconds of the animation. Set it to start elsewhere.</summary>
    public double TrackTime { get; set; }
    public double Speed { get; set; } = 1;

    /// <summary>Seconds in which it takes over from what was before it.</summary>
    public double Mix { get; set; }

    /// <summary>For a queued one: seconds after the start of the one before it. 0 or less: when that one has come to an end.</summary>
    public double Delay { get; set; }

    /// <summary>At its end, or at the end of each round.</summary>
    public Action? OnComplete;

    internal float Weight => Mix <= 0 ? 1 : (float)Math.Min(1, MixTime / Mix);

    internal float Moment => Animation is null ? 0 : Loop ? (float)(TrackTime % Duration / Duration) : (float)Math.Min(1, TrackTime / Duration);
}

sealed class FigureTrack
{
    /// <summary>Sums of frames fall a little short of whole durations.</summary>
    const double Tolerance = 1e-5;

    public FigureEntry? Current;

    public FigureEntry Set(FigureAnimation? animation, bool loop, double mix)
    {
        var entry = new FigureEntry { Animation = animation, Loop = loop, Mix = mix };
        Begin(entry);
        return entry;
    }

    public FigureEntry Queue(FigureAnimation? animation, bool loop, double mix, double delay)
    {
        if (Current is null) return Set(animation, loop, mix);
        var last = Current;
        while (last.Next is { } next) last = next;
        return last.Next = new() { Animation = animation, Loop = loop, Mix = mix, Delay = delay };
    }

    void Begin(FigureEntry entry)
    {
        // Of what is still fading only the nearest is kept: more would hardly show.
        entry.From = Current;
        if (Current is { } old) (old.From, old.Next) = (null, null);
        Current = entry;
    }

    public void Advance(double dt)
    {
        if (Current is not { } entry) return;
        if (entry.From is { } from)
        {
            from.TrackTime += dt * from.Speed;
            if (entry.Weight >= 1) entry.From = null;
        }
        entry.MixTime += dt;
        entry.Played += dt * entry.Speed;
        var before = entry.TrackTime;
        entry.TrackTime += dt * entry.Speed;
        var over = entry.Animation is null
            ? entry.MixTime + Tolerance >= entry.Mix
            : entry.Loop ? Math.Floor((entry.TrackTime + Tolerance) / entry.Duration) > Math.Floor((before + Tolerance) / entry.Duration)
                : before + Tolerance < entry.Duration && entry.TrackTime + Tolerance >= entry.Duration;
        if (entry.Next is { } next && (next.Delay > 0 ? entry.Played + Tolerance >= next.Delay : over || !entry.Loop && entry.TrackTime + Tolerance >= entry.Duration))
        {
            entry.Next = null;
            var late = next.Delay > 0 ? Math.Max(0, entry.Played - next.Delay) : 0;
            Begin(next);
            next.TrackTime += late;
        }
        else if (entry.Animation is null && over) Current = null;
        if (over) entry.OnComplete?.Invoke();
    }
}

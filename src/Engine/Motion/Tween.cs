namespace Halvost.Engine;

/// <summary>
/// A value on its way. The handle may be kept as long as one likes: once the tween has ended, it does nothing and tells
/// so. A default handle is one that has ended.
/// </summary>
public readonly struct Tween
{
    readonly TweenCore? core;
    readonly int version;

    internal Tween(TweenCore core) => (this.core, version) = (core, core.Version);

    internal TweenCore? Core => core is not null && core.Version == version ? core : null;

    // ---- making ----

    static readonly CallChannel<float> floats = new(v => v, v => v);
    static readonly CallChannel<double> doubles = new(v => v, v => v);
    static readonly CallChannel<Vector2> points = new(v => v, v => v);
    static readonly CallChannel<Color> colors = new(v => v, v => v);
    static readonly WholeChannel<int> ints = new(v => v, v => (int)v);
    static readonly WholeChannel<long> longs = new(v => v, v => v);

    public static Tween To(Func<float> getter, Action<float> setter, float end, double seconds) => Make(floats, getter, setter, end, seconds);
    public static Tween To(Func<double> getter, Action<double> setter, double end, double seconds) => Make(doubles, getter, setter, end, seconds);
    public static Tween To(Func<Vector2> getter, Action<Vector2> setter, Vector2 end, double seconds) => Make(points, getter, setter, end, seconds);
    public static Tween To(Func<Color> getter, Action<Color> setter, Color end, double seconds) => Make(colors, getter, setter, end, seconds);

    /// <summary>The setter hears whole numbers, each once.</summary>
    public static Tween To(Func<int> getter, Action<int> setter, int end, double seconds) => Make(ints, getter, setter, new(end), seconds);
    public static Tween To(Func<long> getter, Action<long> setter, long end, double seconds) => Make(longs, getter, setter, new(end), seconds);

    /// <summary>From one value to another, where nothing holds the value but the setter.</summary>
    public static Tween Values(float from, float to, double seconds, Action<float> setter) => Make(floats, null, setter, to, seconds, from);
    public static Tween Values(double from, double to, double seconds, Action<double> setter) => Make(doubles, null, setter, to, seconds, from);
    public static Tween Values(int from, int to, double seconds, Action<int> setter) => Make(ints, null, setter, new(to), seconds, new(from));
    public static Tween Values(long from, long to, double seconds, Action<long> setter) => Make(longs, null, setter, new(to), seconds, new(from));

    /// <summary>Linear countdown over whole seconds: the setter hears each number once, the first one included.</summary>
    public static Tween Countdown(long seconds, Action<long> setter) => Values(seconds, 0, seconds, setter).SetEase(Ease.Linear);

    /// <summary>
    /// Follows a clock of whole seconds to a moment, wherever the clock is set meanwhile. The setter hears each number of
    /// seconds that are left once, the first one at once: a window is drawn before the first step of what it has begun.
    /// </summary>
    public static Tween Until(Func<long> clock, long moment, Action<long>? setter = null)
    {
        var core = Tweens.Take(TweenKind.Clock, 0);
        (core.Clock, core.Moment, core.Setter) = (clock, moment, setter);
        var tween = new Tween(core);
        core.TellTime();
        return tween;
    }

    /// <summary>
    /// Runs the action after so many seconds, never inside this call; with loops, each time they have passed. The call
    /// counts as alive while its action runs.
    /// </summary>
    public static Tween DelayedCall(double seconds, Action action)
    {
        var core = Tweens.Take(TweenKind.Call, seconds);
        core.Setter = action;
        return new(core);
    }

    /// <summary>Moves a property of a target, which also serves as id. The tween ends with its target.</summary>
    public static Tween Run<T>(T target, TweenChannel<T> channel, TweenValue end, double seconds) where T : class
    {
        var core = Tweens.Take(TweenKind.Value, seconds);
        (core.Channel, core.End) = (channel, end);
        Tweens.SetTarget(core, target);
        return new(core);
    }

    static Tween Make(TweenChannel channel, Delegate? getter, Delegate setter, TweenValue end, double seconds, TweenValue? start = null)
    {
        var core = Tweens.Take(TweenKind.Value, seconds);
        (core.Channel, core.Getter, core.Setter, core.End) = (channel, getter, setter, end);
        if (start is { } from) (core.Start, core.HasStart) = (from, true);
        return new(core);
    }

    // ---- by id: the object given with SetId or the target; texts count by their letters ----

    /// <summary>Ends all of an id without their complete callbacks, or at their ends with them. Tells how many there were.</summary>
    public static int Kill(object id, bool complete = false) => Tweens.Give(complete ? Tweens.Order.Complete : Tweens.Order.Kill, id);
    public static int Kill(object id, int number, bool complete = false) => Tweens.Give(complete ? Tweens.Order.Complete : Tweens.Order.Kill, id, number);
    public static int Pause(object id) => Tweens.Give(Tweens.Order.Pause, id);
    public static int Play(object id) => Tweens.Give(Tweens.Order.Play, id);
    public static int Restart(object id) => Tweens.Give(Tweens.Order.Restart, id);
    public static int Count(object id) => Tweens.Give(Tweens.Order.Count, id);
    public static bool IsTweening(object id) => Count(id) > 0;
    public static bool IsTweening(object id, int number) => Tweens.Give(Tweens.Order.Count, id, number) > 0;

    // ---- settings ----

    public Tween SetId(object? id, int number = 0)
    {
        if (Core is { } c) Tweens.SetId(c, id, number);
        return this;
    }

    public Tween SetTarget(object? target)
    {
        if (Core is not { } c) return this;
        if (c.Channel is not null && c.Setter is null) throw new InvalidOperationException("The tween moves its target; it cannot have another");
        Tweens.SetTarget(c, target);
        return this;
    }

    public Tween SetEase(Ease ease) { if (Core is { } c) c.Ease = ease; return this; }

    /// <param name="loops">Cycles in all; below 0 for no end.</param>
    /// <param name="backAndForth">Every second cycle runs backwards; otherwise each begins anew.</param>
    public Tween SetLoops(int loops, bool backAndForth = false)
    {
        if (Core is { } c) (c.Loops, c.BackAndForth) = (loops == 0 ? 1 : loops, backAndForth);
        return this;
    }

    /// <summary>Seconds before the start. A tween that still waits takes the new delay, counted from its beginning.</summary>
    public Tween SetDelay(double seconds)
    {
        if (Core is not { } c) return this;
        c.Delay = Math.Max(0, seconds);
        if (c.Started) c.Waited = c.Delay;
        return this;
    }

    /// <param name="unscaled">Runs in real time, whatever the speed of the game.</param>
    public Tween SetUpdate(bool unscaled) { if (Core is { } c) c.Unscaled = unscaled; return this; }
    public Tween SetTimeScale(double scale) { if (Core is { } c) c.Speed = Math.Max(0, scale); return this; }

    /// <summary>Stays after its end, to be restarted, until it is killed.</summary>
    public Tween SetKeep(bool keep = true) { if (Core is { } c) c.Keep = keep; return this; }

    /// <summary>The end is meant as a distance from where the start will be.</summary>
    public Tween SetRelative() { if (Core is { } c) c.Relative = true; return this; }

    /// <summary>Begins at this value instead of the current one; it is shown at once.</summary>
    public Tween From(TweenValue start)
    {
        if (Core is not { Channel: not null } c) return this;
        (c.Start, c.HasStart) = (start, true);
        c.Channel.Write(c, start);
        return this;
    }

    /// <summary>New ends for a kept tween; seconds stay unless given. Takes effect at the restart.</summary>
    public Tween ChangeValues(TweenValue start, TweenValue end, double seconds = -1)
    {
        if (Core is not { } c) return this;
        (c.Start, c.End, c.HasStart) = (start, end, true);
        if (seconds >= 0) c.Duration = seconds;
        return this;
    }

    public Tween OnStart(Action? call) { if (Core is { } c) c.OnStart = call; return this; }
    public Tween OnUpdate(Action? call) { if (Core is { } c) c.OnUpdate = call; return this; }
    public Tween OnComplete(Action? call) { if (Core is { } c) c.OnComplete = call; return this; }

    /// <summary>At the end of each cycle, and when playing backwards has reached the start.</summary>
    public Tween OnStepComplete(Action? call) { if (Core is { } c) c.OnStep = call; return this; }

    /// <summary>Once, when the tween ends for good: killed, completed or left without its target.</summary>
    public Tween OnKill(Action? call) { if (Core is { } c) c.OnKill = call; return this; }

    // ---- running ----

    /// <summary>Not ended yet: it waits, runs, pauses or is kept.</summary>
    public bool IsAlive => Core is { Dead: false };
    public bool IsPlaying => Core is { Dead: false, Paused: false, Complete: false };
    public bool IsComplete => Core is { Complete: true };
    public double Delay => Core?.Delay ?? 0;
    public double Duration => Core?.Duration ?? 0;

    /// <summary>Seconds since the delay, over all cycles.</summary>
    public double Elapsed => Core is { } c ? c.Cycle * c.Duration + c.Local : 0;

    public void Kill(bool complete = false) => Do(complete ? Tweens.Order.Complete : Tweens.Order.Kill);
    public void Complete() => Do(Tweens.Order.Complete);
    public void Pause() => Do(Tweens.Order.Pause);
    public void Play() => Do(Tweens.Order.Play);
    public void Restart() => Do(Tweens.Order.Restart);

    /// <summary>From where it is, towards its start, where it stops.</summary>
    public void PlayBackwards() { if (Core is { } c) (c.Backwards, c.Complete, c.Paused) = (true, false, false); }
    public void PlayForward() { if (Core is { } c) (c.Backwards, c.Paused) = (false, false); }

    /// <summary>To its beginning, and stops there.</summary>
    public void Rewind()
    {
        if (Core is not { } c) return;
        c.Rewind();
        c.Paused = true;
    }

    /// <summary>Awaitable: true once it has completed, false if it was killed before.</summary>
    public Completion<bool> Finished()
    {
        if (Core is { Dead: false } c) return c.Waiter ??= new();
        var done = new Completion<bool>();
        done.SetResult(true);
        return done;
    }

    void Do(Tweens.Order order) { if (Core is { Dead: false } c) Tweens.Do(order, c); }
}

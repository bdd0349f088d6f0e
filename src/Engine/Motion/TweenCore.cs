namespace Halvost.Engine;

enum TweenKind : byte { Value, Call, Clock, Punch, Shake, Path, Sequence }

/// <summary>
/// The running thing behind the <see cref="Tween"/> handles. Cores are pooled; a version tells old handles that theirs
/// has ended. Time is kept as cycle and seconds within it, so that endless loops and countdowns of days stay exact.
/// </summary>
sealed partial class TweenCore
{
    /// <summary>Sums of 1/60 fall short of whole seconds.</summary>
    const double Tolerance = 1e-6;

    public int Version;
    public TweenKind Kind;
    public TweenChannel? Channel;
    public Delegate? Getter, Setter;
    public TweenValue Start, End;
    public Ease Ease;
    public double Duration, Delay, Speed;

    /// <summary>Cycles; below 0 for no end.</summary>
    public int Loops;
    public bool BackAndForth, Unscaled, Keep, Relative, Nested;

    /// <summary>Still in the list of running ones, which alone may hand it back to the pool.</summary>
    public bool Listed;

    public double Waited, Local;
    public long Cycle;
    public bool Started, HasStart, Complete, Dead, Paused, Backwards;
    public long BornFrame;
    public bool ToldWhole;
    public long LastWhole;

    public Func<long>? Clock;
    public long Moment;

    public Action? OnStart, OnUpdate, OnStep, OnComplete, OnKill;
    public Completion<bool>? Waiter;

    // Punch and shake.
    public int Vibrato;
    public double Elasticity, Randomness;
    public bool FadeOut;
    public uint Seed;
    public TweenPath? Path;

    public void Clear()
    {
        Channel = null;
        Getter = Setter = null;
        Clock = null;
        OnStart = OnUpdate = OnStep = OnComplete = OnKill = null;
        Waiter = null;
        Start = End = default;
        Ease = Ease.OutQuad;
        Duration = Delay = Waited = Local = 0;
        Speed = 1;
        Loops = 1;
        Cycle = 0;
        BackAndForth = Unscaled = Keep = Relative = Nested = false;
        Started = HasStart = Complete = Dead = Paused = Backwards = ToldWhole = false;
        Items.Clear();
        Length = 0;
    }

    public bool TargetIsGone => Target switch
    {
        Node n => n.IsDestroyed,
        Component c => c.IsDestroyed,
        _ => false,
    };

    /// <summary>Seconds from its first to its last moment; infinite for an endless one.</summary>
    public double Total => Delay + (Loops < 0 ? double.PositiveInfinity : Duration * Loops);

    /// <summary>The frame's share of time.</summary>
    public void Run()
    {
        if (TargetIsGone)
        {
            Tweens.End(this);
            return;
        }
        if (Paused || Complete) return;
        if (Kind == TweenKind.Clock)
        {
            FollowClock();
            return;
        }
        // Made in this frame, before this pass: it begins now.
        var dt = BornFrame == Time.Frame ? 0 : (Unscaled ? Time.UnscaledDeltaTime : Time.DeltaTime) * Speed;
        if (Backwards) Retreat(dt);
        else Advance(dt);
    }

    void FollowClock()
    {
        if (TellTime() == 0 && !Dead) Finish();
    }

    public long TellTime()
    {
        var left = Math.Max(0, Moment - Clock!());
        if (ToldWhole && left == LastWhole) return left;
        (ToldWhole, LastWhole) = (true, left);
        ((Action<long>?)Setter)?.Invoke(left);
        return left;
    }

    public void Advance(double dt)
    {
        if (Waited < Delay)
        {
            Waited += dt;
            if (Waited + Tolerance < Delay) return;
            dt = Math.Max(0, Waited - Delay);
            Waited = Delay;
        }
        if (!Begin()) return;
        while (true)
        {
            var room = Duration - Local;
            if (dt + Tolerance < room)
            {
                Local += dt;
                Show(true);
                if (!Dead) OnUpdate?.Invoke();
                return;
            }
            dt = Math.Max(0, dt - room);
            Local = Duration;
            Show(true);
            if (Dead) return;
            OnUpdate?.Invoke();
            if (Dead) return;
            if (Kind == TweenKind.Call) ((Action)Setter!)();
            if (!Dead) OnStep?.Invoke();
            if (Dead || Local != Duration) return; // a callback ended or restarted it
            if (Loops >= 0 && Cycle + 1 >= Loops)
            {
                Finish();
                return;
            }
            Cycle++;
            Local = 0;
            if (Kind == TweenKind.Sequence && !BackAndForth) RewindItems();
            if (dt <= Tolerance || Duration <= Tolerance) return;
        }
    }

    public void Retreat(double dt)
    {
        if (!Started) return;
        while (true)
        {
            if (dt + Tolerance < Local)
            {
                Local -= dt;
                Show(false);
                if (!Dead) OnUpdate?.Invoke();
                return;
            }
            dt -= Local;
            Local = 0;
            Show(false);
            if (Dead) return;
            if (Cycle == 0)
            {
                // Nested ones give the rest of the way back to their delay.
                if (Nested) Waited = Math.Max(0, Waited - Math.Max(0, dt));
                else Paused = true;
                OnUpdate?.Invoke();
                if (!Dead) OnStep?.Invoke();
                return;
            }
            Cycle--;
            Local = Duration;
            if (dt <= Tolerance || Duration <= Tolerance) return;
        }
    }

    bool Begin()
    {
        if (Started) return true;
        Started = true;
        OnStart?.Invoke();
        if (Dead) return false;
        ReadStart();
        return true;
    }

    void ReadStart()
    {
        if (HasStart || Channel is null) return;
        HasStart = true;
        Start = Channel.Read(this);
        if (Relative) End = Start + End;
    }

    void Finish()
    {
        Complete = true;
        OnComplete?.Invoke();
        if (!Complete || Dead || Nested || Keep) return;
        Tweens.End(this, completed: true);
    }

    /// <summary>Jumps to the end; the complete callback runs. An endless one ends with its cycle.</summary>
    public void Jump()
    {
        if (Complete || Dead) return;
        if (Loops < 0) Loops = (int)Math.Min(int.MaxValue, Cycle + 1);
        Waited = Delay;
        Backwards = false;
        for (var rounds = 0; !Complete && !Dead && rounds < 100_000; rounds++) Advance(Duration - Local + Tolerance);
    }

    /// <summary>Back to the beginning, with the start values shown at once.</summary>
    public void Rewind()
    {
        Waited = 0;
        Cycle = 0;
        Local = 0;
        Complete = Backwards = ToldWhole = false;
        if (Kind == TweenKind.Sequence) RewindItems();
        else if (HasStart) Show(false);
    }

    void Show(bool forward)
    {
        var time = BackAndForth && (Cycle & 1) == 1 ? Duration - Local : Local;
        if (Kind == TweenKind.Sequence)
        {
            ShowItems(time);
            return;
        }
        if (Channel is null) return;
        var t = Duration <= 0 ? (forward ? 1 : 0) : time / Duration;
        Channel.Write(this, Kind switch
        {
            TweenKind.Punch => Start + Punch(t),
            TweenKind.Shake => Start + Shake(t),
            TweenKind.Path => Path!.At(Ease.Apply(t)),
            _ => TweenValue.Lerp(Start, End, Ease.Apply(t)),
        });
    }

    int Swings => Math.Max(2, (int)(Vibrato * Duration));

    // Swings grow longer towards the end: swing i ends at i(i+1) / n(n+1) of the time.
    TweenValue Punch(double t)
    {
        var n = Swings;
        var i = 0;
        double from = 0, to = 2.0 / (n * (n + 1.0));
        while (i < n - 1 && t > to)
        {
            i++;
            (from, to) = (to, (i + 1) * (i + 2) / (n * (n + 1.0)));
        }
        var k = Ease.Apply((t - from) / (to - from));
        return End * (PunchAt(i, n) + (PunchAt(i + 1, n) - PunchAt(i, n)) * k);
    }

    double PunchAt(int i, int n)
    {
        if (i == 0 || i == n) return 0;
        var strength = 1 - (i - 1.0) / n;
        return i % 2 == 1 ? strength : -strength * Elasticity;
    }

    TweenValue Shake(double t)
    {
        var n = Swings;
        var i = Math.Min(n - 1, (int)(t * n));
        return TweenValue.Lerp(ShakeAt(i, n), ShakeAt(i + 1, n), Ease.Apply(t * n - i));
    }

    TweenValue ShakeAt(int i, int n)
    {
        if (i == 0 || i == n) return default;
        // Each swing goes to the other side, off the straight line by up to the randomness in degrees.
        var hash = (Seed + (uint)i) * 2654435761u;
        hash = (hash ^ hash >> 15) * 2246822519u;
        var angle = (Seed % 360 + i * 180 + ((hash >> 8) / (double)(1 << 24) * 2 - 1) * Randomness) * (Math.PI / 180);
        var k = FadeOut ? 1 - (double)i / n : 1;
        return new(End.X * k * Math.Cos(angle), End.Y * k * Math.Sin(angle));
    }
}

/// <summary>A line through points, run through at even speed.</summary>
sealed class TweenPath
{
    readonly List<Vector2> points = [];
    readonly List<double> reached = [];

    public void Set(ReadOnlySpan<Vector2> through, bool curved, int samples)
    {
        points.Clear();
        reached.Clear();
        points.Add(through.Length > 0 ? through[0] : default);
        for (var i = 0; i + 1 < through.Length; i++)
        {
            Vector2 b = through[i], c = through[i + 1];
            if (!curved)
            {
                points.Add(c);
                continue;
            }
            // Beyond the ends the line goes on straight.
            Vector2 a = i > 0 ? through[i - 1] : b * 2 - c, d = i + 2 < through.Length ? through[i + 2] : c * 2 - b;
            for (var s = 1; s <= samples; s++)
            {
                float t = s / (float)samples, t2 = t * t, t3 = t2 * t;
                points.Add(0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t2 + (3 * b - a - 3 * c + d) * t3));
            }
        }
        double length = 0;
        for (var i = 0; i < points.Count; i++)
        {
            if (i > 0) length += Vector2.Distance(points[i - 1], points[i]);
            reached.Add(length);
        }
    }

    public Vector2 At(double t)
    {
        var way = reached[^1] * t;
        if (way <= 0 || points.Count < 2) return t >= 1 ? points[^1] : points[0];
        var i = 1;
        while (i < points.Count - 1 && reached[i] < way) i++;
        var span = reached[i] - reached[i - 1];
        return span <= 0 ? points[i] : Vector2.Lerp(points[i - 1], points[i], (float)((way - reached[i - 1]) / span));
    }
}

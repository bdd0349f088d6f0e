/*
 * Builds a timeline on a single tween core, which copies of this struct share. Append, Join,
 * Insert and the callbacks all go through Add, which places a tween or a call at a second. The
 * core's Length says where the next appended part begins, and LastAt where the last appended one
 * began. Without a core, adding does nothing.
 */
namespace Halvost.Engine;

/// <summary>Tweens and calls one after another or side by side. It is a tween itself: ids, loops and the rest are the same.</summary>
public readonly struct Sequence
{
    readonly Tween tween;

    Sequence(TweenCore core) => tween = new(core);

    public static Sequence Create()
    {
        var core = Tweens.Take(TweenKind.Sequence, 0);
        // Linear returns the fraction unchanged, so the whole adds no ease to that of its parts.
        core.Ease = Ease.Linear;
        return new(core);
    }

    public static implicit operator Tween(Sequence s) => s.tween;

    /// <summary>For the settings that every tween has; they return the tween.</summary>
    public Tween Tween => tween;

    /// <summary>After everything so far.</summary>
    public Sequence Append(Tween next) => Add(tween.Core?.Length ?? 0, next, null, true);

    /// <summary>Together with what was appended last.</summary>
    public Sequence Join(Tween next) => Add(tween.Core?.LastAt ?? 0, next, null, false);

    /// <summary>
    /// Leaves LastAt alone, so a later Join still starts with the last appended part.
    /// </summary>
    public Sequence Insert(double at, Tween next) => Add(at, next, null, false);
    public Sequence AppendCallback(Action call) => Add(tween.Core?.Length ?? 0, default, call, true);
    public Sequence InsertCallback(double at, Action call) => Add(at, default, call, false);

    public Sequence AppendInterval(double seconds)
    {
        // The old Length is read first: with Length 1, an interval of 0.5 sets LastAt to 1 and
        // Length and Duration to 1.5. A Join then starts at 1, an Append at 1.5.
        if (tween.Core is { } c) c.Duration = c.Length = (c.LastAt = c.Length) + Math.Max(0, seconds);
        return this;
    }

    public Sequence SetId(object? id, int number = 0) { tween.SetId(id, number); return this; }
    public Sequence SetTarget(object? target) { tween.SetTarget(target); return this; }
    public Sequence SetLoops(int loops, bool backAndForth = false) { tween.SetLoops(loops, backAndForth); return this; }
    public Sequence SetDelay(double seconds) { tween.SetDelay(seconds); return this; }
    public Sequence SetUpdate(bool unscaled) { tween.SetUpdate(unscaled); return this; }
    public Sequence SetKeep(bool keep = true) { tween.SetKeep(keep); return this; }
    public Sequence OnComplete(Action? call) { tween.OnComplete(call); return this; }
    public Sequence OnStepComplete(Action? call) { tween.OnStepComplete(call); return this; }
    public Sequence OnKill(Action? call) { tween.OnKill(call); return this; }

    public bool IsAlive => tween.IsAlive;
    public bool IsPlaying => tween.IsPlaying;
    public void Kill(bool complete = false) => tween.Kill(complete);
    public void Pause() => tween.Pause();
    public void Play() => tween.Play();
    public void Restart() => tween.Restart();

    Sequence Add(double at, Tween next, Action? call, bool appended)
    {
        if (tween.Core is not { } c) return this;
        // A tween that is missing, dead, already nested or this sequence itself is passed over
        // silently, before LastAt changes. A call needs no tween.
        if (call is null && (next.Core is not { Dead: false, Nested: false } || next.Core == c)) return this;
        if (appended) c.LastAt = at;
        c.Insert(Math.Max(0, at), next.Core, call);
        return this;
    }
}

using System.Runtime.CompilerServices;

namespace Halvost.Engine;

/// <summary>All running tweens, and who is found under which id.</summary>
static class Tweens
{
    // Texts and boxed numbers are ids by value, everything else is itself.
    sealed class IdComparer : IEqualityComparer<object>
    {
        public new bool Equals(object? a, object? b) => ReferenceEquals(a, b) || a is string or ValueType && a.Equals(b);
        public int GetHashCode(object o) => o is string or ValueType ? o.GetHashCode() : RuntimeHelpers.GetHashCode(o);
    }

    static readonly List<TweenCore> running = [];
    static readonly Stack<TweenCore> idle = new();
    static readonly Dictionary<object, TweenCore> byTarget = new(512, new IdComparer()), byId = new(512, new IdComparer());
    // Ended while nested. Their callbacks may still be on the stack, so they rest until the pass is over.
    static readonly List<TweenCore> ended = [];
    static readonly List<TweenCore> picked = [];

    public static int Count => running.Count;

    /// <summary>What each of them moves or calls.</summary>
    public static IEnumerable<string> Names => running.Select(core =>
        $"{core.Kind} of {(core.Target as Component)?.Node.Path ?? core.Target ?? core.Id ?? (core.Setter ?? core.OnComplete ?? core.OnUpdate ?? core.OnKill)?.Method.ToString() ?? "nothing"}");

    public static TweenCore Take(TweenKind kind, double seconds)
    {
        if (!idle.TryPop(out var core)) core = new();
        core.Clear();
        core.Kind = kind;
        core.Duration = double.IsFinite(seconds) ? Math.Max(0, seconds) : 0;
        core.BornFrame = Time.Frame;
        core.Listed = true;
        running.Add(core);
        return core;
    }

    /// <summary>Tweens that begin during the run wait for the next frame.</summary>
    public static void Run()
    {
        var end = running.Count;
        for (var i = 0; i < end; i++)
        {
            var core = running[i];
            if (core.Dead || core.Nested) continue;
            try { core.Run(); }
            catch (Exception e)
            {
                Log.Exception(e, $"tween of {core.Target ?? core.Id ?? "nothing"}");
                End(core);
            }
        }
        var kept = 0;
        for (var i = 0; i < running.Count; i++)
        {
            var core = running[i];
            if (!core.Dead && !core.Nested)
            {
                running[kept++] = core;
                continue;
            }
            core.Listed = false;
            if (core.Dead) idle.Push(core);
        }
        running.RemoveRange(kept, running.Count - kept);
        foreach (var core in ended) idle.Push(core);
        ended.Clear();
    }

    /// <summary>Ends a tween for good; its handles are void from the kill callback's return on.</summary>
    public static void End(TweenCore core, bool completed = false)
    {
        if (core.Dead) return;
        core.Dead = true;
        try { core.OnKill?.Invoke(); }
        catch (Exception e) { Log.Exception(e, "tween"); }
        SetTarget(core, null);
        SetId(core, null, 0);
        core.Version++;
        var waiter = core.Waiter;
        foreach (var item in core.Items)
        {
            if (item.Tween is not { } inner || inner.Version != item.Version || inner.Dead) continue;
            End(inner, inner.Complete);
        }
        if (!core.Listed) ended.Add(core);
        waiter?.TrySetResult(completed);
    }

    public static void SetTarget(TweenCore core, object? target)
    {
        if (core.Target is { } old)
        {
            if (core.TargetPrevious is { } p) p.TargetNext = core.TargetNext;
            else if (core.TargetNext is { } n) byTarget[old] = n;
            else byTarget.Remove(old);
            if (core.TargetNext is { } next) next.TargetPrevious = core.TargetPrevious;
            core.TargetNext = core.TargetPrevious = null;
        }
        core.Target = target;
        if (target is null) return;
        if (byTarget.TryGetValue(target, out var first)) (core.TargetNext, first.TargetPrevious) = (first, core);
        byTarget[target] = core;
    }

    public static void SetId(TweenCore core, object? id, int number)
    {
        if (core.Id is { } old)
        {
            if (core.IdPrevious is { } p) p.IdNext = core.IdNext;
            else if (core.IdNext is { } n) byId[old] = n;
            else byId.Remove(old);
            if (core.IdNext is { } next) next.IdPrevious = core.IdPrevious;
            core.IdNext = core.IdPrevious = null;
        }
        (core.Id, core.Number) = (id, number);
        if (id is null) return;
        if (byId.TryGetValue(id, out var first)) (core.IdNext, first.IdPrevious) = (first, core);
        byId[id] = core;
    }

    public enum Order { Count, Kill, Complete, Pause, Play, Restart }

    /// <summary>Gives an order to everything found under an id or target, and tells how many there were.</summary>
    public static int Give(Order order, object key, int? number = null)
    {
        var count = 0;
        var from = picked.Count;
        if (byId.TryGetValue(key, out var core))
            for (; core is not null; core = core.IdNext)
                if (number is null || core.Number == number) Pick(core);
        if (number is null && byTarget.TryGetValue(key, out core))
            for (; core is not null; core = core.TargetNext)
                if (core.Id is null || !byId.Comparer.Equals(core.Id, key)) Pick(core);

        void Pick(TweenCore found)
        {
            if (found.Dead) return;
            count++;
            if (order != Order.Count) picked.Add(found);
        }

        // Callbacks may begin and end others, and ask again: each call works on its own stretch of the list.
        var to = picked.Count;
        for (var i = from; i < to; i++)
            if (!picked[i].Dead) Do(order, picked[i]);
        picked.RemoveRange(from, picked.Count - from);
        return count;
    }

    public static void Do(Order order, TweenCore core)
    {
        try
        {
            switch (order)
            {
                case Order.Kill: End(core, core.Complete); break;
                case Order.Complete: core.Jump(); if (!core.Keep && !core.Nested) End(core, completed: true); break;
                case Order.Pause: core.Paused = true; break;
                case Order.Play: core.Paused = false; break;
                case Order.Restart: core.Rewind(); core.Paused = false; break;
            }
        }
        catch (Exception e) { Log.Exception(e, "tween"); }
    }

    /// <summary>Ends a punch or shake that still swings: a second one that began in the middle of it would leave the target there.</summary>
    public static void ComeHome(object target, TweenChannel channel)
    {
        if (!byTarget.TryGetValue(target, out var core)) return;
        for (; core is not null; core = core.TargetNext)
        {
            if (core.Channel != channel || core.Kind is not (TweenKind.Punch or TweenKind.Shake) || core.Nested || core.Dead) continue;
            Do(Order.Complete, core);
            return;
        }
    }

    public static void Reset()
    {
        running.Clear();
        idle.Clear();
        ended.Clear();
        byTarget.Clear();
        byId.Clear();
        picked.Clear();
    }
}

// Places in the two lists of who shares an id or a target.
sealed partial class TweenCore
{
    public object? Target, Id;
    public int Number;
    public TweenCore? TargetPrevious, TargetNext, IdPrevious, IdNext;
}

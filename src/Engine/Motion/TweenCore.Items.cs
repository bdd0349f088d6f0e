namespace Halvost.Engine;

// A sequence: tweens and calls on one line of time.
sealed partial class TweenCore
{
    public struct Item
    {
        public double At;
        /// <summary>How far into the tween the line has come, its delay included.</summary>
        public double Placed;
        public TweenCore? Tween;
        public int Version;
        public Action? Call;
        public bool Done;
    }

    public readonly List<Item> Items = [];

    /// <summary>Where appended items go, and where the last appended one begins.</summary>
    public double Length, LastAt;

    public void Insert(double at, TweenCore? tween, Action? call)
    {
        var i = Items.Count;
        while (i > 0 && Items[i - 1].At > at) i--;
        Items.Insert(i, new Item { At = at, Tween = tween, Version = tween?.Version ?? 0, Call = call });
        if (tween is not null)
        {
            // An endless tween would keep the rest of the line from ever coming.
            if (tween.Loops < 0) tween.Loops = 1;
            tween.Nested = true;
            at += tween.Total;
        }
        Length = Math.Max(Length, at);
        Duration = Length;
    }

    /// <summary>Takes all items to a moment of the line, in the order of time, or against it on the way back.</summary>
    void ShowItems(double time)
    {
        var back = BackAndForth && (Cycle & 1) == 1 ? !Backwards : Backwards;
        for (var n = 0; n < Items.Count && !Dead; n++)
        {
            var i = back ? Items.Count - 1 - n : n;
            var item = Items[i];
            if (item.Call is { } call)
            {
                // Calls run on the way forward only.
                var passed = item.At <= time + Tolerance;
                if (item.Done == passed || back && passed) continue;
                item.Done = passed;
                Items[i] = item;
                if (passed) call();
                continue;
            }
            var tween = item.Tween!;
            if (tween.Version != item.Version || tween.Dead) continue;
            var total = tween.Total;
            var to = Math.Clamp(time - item.At, 0, total);
            var step = to - item.Placed;
            if (step == 0 && (tween.Started || time + Tolerance < item.At)) continue;
            item.Placed = to;
            Items[i] = item;
            if (tween.TargetIsGone) continue;
            if (step < 0)
            {
                tween.Complete = false;
                tween.Retreat(-step);
            }
            else if (!tween.Complete)
            {
                tween.Advance(step);
                if (to >= total && !tween.Complete && !tween.Dead) tween.Jump();
            }
        }
    }

    void RewindItems()
    {
        for (var i = Items.Count - 1; i >= 0; i--)
        {
            var item = Items[i];
            item.Done = false;
            item.Placed = 0;
            Items[i] = item;
            if (item.Tween is { } tween && tween.Version == item.Version && !tween.Dead && !tween.TargetIsGone) tween.Rewind();
        }
    }
}

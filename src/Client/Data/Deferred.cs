namespace Halvost.Game;

/// <summary>
/// Work that many events ask for and that is done once, in the next update: a badge that depends on forty items is
/// worked out once after a list of forty changes. <c>badge = new(RefreshBadge); badge.Ask();</c>
/// </summary>
public sealed class Deferred(Action work)
{
    readonly Action work = work;
    static readonly Queue<Deferred> asked = new();
    bool isAsked;

    public void Ask()
    {
        if (isAsked) return;
        isAsked = true;
        asked.Enqueue(this);
    }

    internal static void RunAll()
    {
        // What asks again while it runs has its turn in the next frame.
        for (var count = asked.Count; count > 0; count--)
        {
            var next = asked.Dequeue();
            next.isAsked = false;
            try { next.work(); }
            catch (Exception e) { Log.Exception(e, next.work.Method.Name); }
        }
    }

    internal static void Reset()
    {
        foreach (var one in asked) one.isAsked = false;
        asked.Clear();
    }
}

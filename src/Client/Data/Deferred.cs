namespace Halvost.Game;

/// <summary>
/// Work that many events ask for and that is done once, in the next update: a badge that depends on forty items is
/// worked out once after a list of forty changes. <c>badge = new(RefreshBadge); badge.Ask();</c>
/// </summary>
public sealed class Deferred(Action work)
{
    static readonly Queue<Deferred> asked = new();
    static readonly List<Deferred> waiting = [];
    static long firstDue = long.MaxValue;

    readonly Action work = work;
    bool isAsked;
    long due;

    public void Ask()
    {
        if (isAsked) return;
        isAsked = true;
        asked.Enqueue(this);
    }

    /// <summary>Asks again after so many seconds of the server's clock. Of several such wishes the soonest counts: the work repeats the others.</summary>
    public void AskIn(long seconds)
    {
        var moment = TimeHelper.GetTimeStamp() + seconds;
        if (waiting.Contains(this)) due = Math.Min(due, moment);
        else
        {
            waiting.Add(this);
            due = moment;
        }
        firstDue = Math.Min(firstDue, due);
    }

    internal static void RunAll()
    {
        if (firstDue < long.MaxValue && TimeHelper.GetTimeStamp() is var now && now >= firstDue) AskDue(now);
        // What asks again while it runs has its turn in the next frame.
        for (var count = asked.Count; count > 0; count--)
        {
            var next = asked.Dequeue();
            next.isAsked = false;
            try { next.work(); }
            catch (Exception e) { Log.Exception(e, next.work.Method.Name); }
        }
    }

    static void AskDue(long now)
    {
        firstDue = long.MaxValue;
        for (var i = waiting.Count - 1; i >= 0; i--)
        {
            if (waiting[i].due > now)
            {
                firstDue = Math.Min(firstDue, waiting[i].due);
                continue;
            }
            waiting[i].Ask();
            waiting.RemoveAt(i);
        }
    }

    internal static void Reset()
    {
        foreach (var one in asked) one.isAsked = false;
        asked.Clear();
        waiting.Clear();
        firstDue = long.MaxValue;
    }
}

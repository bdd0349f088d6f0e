namespace Halvost.Rules;

/// <param name="Dates">How many had begun for the owner when it was laid aside.</param>
public sealed record Kept<T>(T Record, long End, long Dates);

/// <summary>
/// What is over by the clock. The clock may be wrong, so it is over for good only when some more dates have begun for its
/// owner; until then a clock that reads a time before its end brings it back.
/// </summary>
public sealed class Aside<T>
{
    public List<Kept<T>> All { get; set; } = [];

    public void Put(T record, long end, DayLog days) => All.Add(new(record, end, days.Count()));

    /// <summary>Takes out what isn't over after all, and forgets what is over for good.</summary>
    public List<Kept<T>> Return(long now, DayLog days)
    {
        var back = All.FindAll(one => one.End > now);
        All.RemoveAll(one => one.End > now || days.IsSettled(one.Dates));
        return back;
    }
}

/// <summary>
/// Records of which one follows the other, such as seasons. When a clock reads an earlier time again the earlier one goes
/// on, and what had begun meanwhile follows it.
/// </summary>
public sealed class Succession<T> where T : class
{
    public Aside<T> Past { get; set; } = new();
    public List<T> Next { get; set; } = [];

    /// <summary>Whether another one goes on now. The running one is taken away for that.</summary>
    /// <param name="next">None for a new one.</param>
    public bool Turn(Func<T> running, long end, long now, DayLog days, out T? next)
    {
        next = null;
        var open = Past.Return(now, days);
        if (end > now && open.Count == 0) return false;
        if (end > now) open.Add(new(running(), end, 0));
        else Past.Put(running(), end, days);
        Next.InsertRange(0, open.OrderBy(one => one.End).Select(one => one.Record));
        if (Next.Count == 0) return true;
        next = Next[0];
        Next.RemoveAt(0);
        return true;
    }
}

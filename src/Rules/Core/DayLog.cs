namespace Halvost.Rules;

/// <summary>
/// The days that have begun for somebody. Each begins once, wherever his clock is moved: the highest day alone would
/// shut out who once had a clock a year ahead.
/// </summary>
public sealed class DayLog
{
    /// <summary>In turn the first day of an unbroken run, and the first after it.</summary>
    public List<long> Edges { get; set; } = [];

    /// <summary>False for a day that has begun before.</summary>
    public bool Begin(long day)
    {
        if (Has(day)) return false;
        Turn(day);
        Turn(day + 1);
        return true;
    }

    public bool Has(long day) => EdgesUpTo(day) % 2 == 1;

    /// <summary>Whether any day from the first to the last has begun.</summary>
    public bool HasAny(long first, long last) => Has(first) || EdgesUpTo(last) > EdgesUpTo(first);

    /// <summary>How many have begun.</summary>
    public long Count()
    {
        long sum = 0;
        for (var i = 0; i < Edges.Count; i += 2) sum += Edges[i + 1] - Edges[i];
        return sum;
    }

    /// <summary>Whether what a clock has changed when so many had begun is so for good: two evenings by a wrong clock, and the right one that follows, are not enough.</summary>
    public bool IsSettled(long count) => Count() > count + 2;

    int EdgesUpTo(long day)
    {
        var at = Edges.BinarySearch(day);
        return at >= 0 ? at + 1 : ~at;
    }

    void Turn(long day)
    {
        var at = Edges.BinarySearch(day);
        if (at >= 0) Edges.RemoveAt(at);
        else Edges.Insert(~at, day);
    }
}

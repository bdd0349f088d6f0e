namespace Halvost.Content;

/// <summary>How often somebody did what tasks count.</summary>
sealed class Deeds
{
    public const int Any = -1;

    readonly Dictionary<(TaskActionType Action, int Kind), double> counts = [];

    public Deeds() { }
    public Deeds(Deeds other) => counts = new(other.counts);

    /// <param name="kind">Of what: an equipment type, a kind of item, a stage type; 0 where there is only one.</param>
    public void Add(TaskActionType action, double times, int kind)
    {
        foreach (var key in ((TaskActionType, int)[])[(action, kind), (action, Any)])
            counts[key] = counts.GetValueOrDefault(key) + times;
    }

    public double Of(TaskActionType action, int kind = Any) => counts.GetValueOrDefault((action, kind));

    public void Clear() => counts.Clear();
}

namespace Halvost.Engine;

/// <summary>Who gets a call each frame, in the order in which they became active. Nothing moves while the list runs.</summary>
static class Updates
{
    static readonly List<IUpdated?> list = [];
    static readonly Dictionary<IUpdated, int> places = new(ReferenceEqualityComparer.Instance);
    static int holes;

    public static int Count => places.Count;

    public static void Add(IUpdated item)
    {
        if (places.TryAdd(item, list.Count)) list.Add(item);
    }

    public static void Remove(IUpdated item)
    {
        if (!places.Remove(item, out var at)) return;
        list[at] = null;
        holes++;
    }

    /// <summary>Components that become active during the run wait for the next frame.</summary>
    public static void Run()
    {
        var end = list.Count;
        for (var i = 0; i < end; i++)
        {
            if (list[i] is not { } item) continue;
            try { item.Update(); }
            catch (Exception e) { Log.Exception(e, (item as Component)?.Node.Path); }
        }
        if (holes > 32 && holes > list.Count / 2) Compact();
    }

    static void Compact()
    {
        var to = 0;
        for (var i = 0; i < list.Count; i++)
        {
            if (list[i] is not { } item) continue;
            list[to] = item;
            places[item] = to++;
        }
        list.RemoveRange(to, list.Count - to);
        holes = 0;
    }

    public static void Reset()
    {
        list.Clear();
        places.Clear();
        holes = 0;
    }
}

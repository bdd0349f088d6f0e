namespace Halvost.Game;

/// <summary>Amounts that a request tells the server.</summary>
public sealed class SentProps
{
    internal Dictionary<int, BigInteger> Amounts { get; } = [];
}

/// <summary>Amounts that are shown before the server has counted them.</summary>
sealed class PendingProps
{
    readonly Dictionary<int, BigInteger> total = [];
    readonly List<SentProps> sent = [];
    SentProps recent = new();

    public BigInteger Of(int id) => total.GetValueOrDefault(id);

    public void Add(int id, BigInteger amount)
    {
        recent.Amounts[id] = recent.Amounts.GetValueOrDefault(id) + amount;
        total[id] = Of(id) + amount;
    }

    public SentProps Send()
    {
        var now = recent;
        sent.Add(now);
        recent = new();
        return now;
    }

    /// <summary>Returns the items whose amount changed.</summary>
    public IReadOnlyCollection<int> Confirm(SentProps known)
    {
        if (!sent.Remove(known)) return [];
        foreach (var (id, amount) in known.Amounts) total[id] = Of(id) - amount;
        return known.Amounts.Keys;
    }

    /// <summary>
    /// The counts were set anew. What was not sent is still to come. What is on its way may be in them already: of that
    /// only losses stay, so that nothing is spent twice.
    /// </summary>
    public void Renew()
    {
        total.Clear();
        foreach (var request in sent)
            foreach (var (id, amount) in request.Amounts)
            {
                request.Amounts[id] = BigInteger.Min(0, amount);
                total[id] = Of(id) + request.Amounts[id];
            }
        foreach (var (id, amount) in recent.Amounts) total[id] = Of(id) + amount;
    }

    /// <summary>Returns the items whose amount changed.</summary>
    public IReadOnlyCollection<int> Clear()
    {
        int[] ids = [.. total.Keys];
        total.Clear();
        sent.Clear();
        recent = new();
        return ids;
    }
}

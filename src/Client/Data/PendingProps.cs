using System.Numerics;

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

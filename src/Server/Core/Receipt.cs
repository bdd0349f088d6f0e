namespace Halvost.Server;

/// <summary>
/// What one thing after the other changed in a player's bag, one net entry an item: the client refuses a change that
/// would go below zero, and so must hear of gains before costs. Whoever changes the bag tells the player what his own
/// receipts say.
/// </summary>
public sealed class Receipt
{
    readonly SortedDictionary<int, BigInteger> changes = [];

    public bool IsEmpty => changes.Values.All(amount => amount.IsZero);

    public void Add(Receipt more)
    {
        foreach (var (id, amount) in more.changes) Add(id, amount);
    }

    internal void Add(int id, BigInteger amount) => changes[id] = changes.GetValueOrDefault(id) + amount;

    /// <summary>For a message's drop field.</summary>
    public IEnumerable<DeltaProps> Gains => changes.Where(c => c.Value.Sign > 0).Select(c => Bag.Delta(c.Key, c.Value));

    /// <summary>What was taken, written as positive amounts, for a message's cost field.</summary>
    public IEnumerable<DeltaProps> Costs => changes.Where(c => c.Value.Sign < 0).Select(c => Bag.Delta(c.Key, -c.Value));

    /// <summary>Both, signed, gains first.</summary>
    public IEnumerable<DeltaProps> Changes => Gains.Concat(changes.Where(c => c.Value.Sign < 0).Select(c => Bag.Delta(c.Key, c.Value)));
}

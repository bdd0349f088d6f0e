namespace Halvost.Server;

/// <summary>
/// A player's items. It keeps book of what the running request gave and took, one net entry an item, because the
/// client refuses a change that would go below zero and so must hear of gains before costs.
/// </summary>
public sealed partial class Bag(Player player)
{
    readonly SortedDictionary<int, BigInteger> changes = [];

    MapField<int, string> Held => player.Data.PropsData.Props;

    public BigInteger Count(int id) => Held.TryGetValue(id, out var text) ? Parse(text) : 0;

    public BigInteger Count(PropsType type, int index = 0) => TableMgr.Tables.TbProps.Get(type, index) is { } item ? Count(item.Id) : 0;

    public static int IdOf(PropsType type, int index = 0) => (TableMgr.Tables.TbProps.Get(type, index) ??
        throw new InvalidOperationException($"there is no item {type} {index}")).Id;

    /// <summary>Gives (or with a negative amount takes) without asking whether it is there.</summary>
    public void Add(int id, BigInteger amount)
    {
        if (amount.IsZero) return;
        if (!TableMgr.Tables.TbProps.DataMap.TryGetValue(id, out var item)) throw new InvalidOperationException($"there is no item {id}");
        if (amount.Sign > 0 && !IsKept(item))
        {
            Open(item, amount);
            return;
        }
        var now = Count(id) + amount;
        if (now.Sign < 0) throw new Refusal(ErrorCode.PropsNotEnough);
        Held[id] = Text(now);
        changes[id] = changes.GetValueOrDefault(id) + amount;
        if (amount.Sign < 0)
        {
            var spent = player.Data.PropsData.CostProps;
            spent[id] = Text((spent.TryGetValue(id, out var s) && s.Length > 0 ? Parse(s) : 0) + amount);
        }
    }

    public void Add(PropsType type, BigInteger amount, int index = 0)
    {
        if (!amount.IsZero) Add(IdOf(type, index), amount);
    }

    public void Add(IEnumerable<Item> items, int times = 1)
    {
        foreach (var item in items) Add(item.Id, item.Num * times);
    }

    /// <summary>Refuses the request when there is not enough.</summary>
    public void Pay(int id, BigInteger amount)
    {
        if (amount.Sign < 0) throw new ArgumentOutOfRangeException(nameof(amount));
        Add(id, -amount);
    }

    public void Pay(PropsType type, BigInteger amount, int index = 0) => Pay(IdOf(type, index), amount);

    public void Pay(Item price, int times = 1) => Pay(price.Id, price.Num * times);

    /// <summary>What the request has given so far, for the reply's drop field.</summary>
    public IEnumerable<DeltaProps> Gains => changes.Where(c => c.Value.Sign > 0).Select(c => Delta(c.Key, c.Value));

    /// <summary>What it took, written as positive amounts, for the reply's cost field.</summary>
    public IEnumerable<DeltaProps> Costs => changes.Where(c => c.Value.Sign < 0).Select(c => Delta(c.Key, -c.Value));

    /// <summary>The price: what was taken so far. What is given from now on is not set off against it.</summary>
    public IReadOnlyList<DeltaProps> Settle()
    {
        DeltaProps[] price = [.. Costs];
        foreach (var cost in price) changes.Remove(cost.Id);
        return price;
    }

    /// <summary>Both, signed, gains first.</summary>
    public IEnumerable<DeltaProps> Changes => Gains.Concat(changes.Where(c => c.Value.Sign < 0).Select(c => Delta(c.Key, c.Value)));

    public static DeltaProps Delta(int id, BigInteger amount) => new() { Id = id, Num = Text(amount) };

    internal void Begin() => changes.Clear();

    public static BigInteger Parse(string text) => BigInteger.Parse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);

    public static string Text(BigInteger number) => number.ToString(CultureInfo.InvariantCulture);
}

namespace Halvost.Server;

/// <summary>A player's items. Each change returns its receipt.</summary>
public sealed partial class Bag(Player player)
{
    MapField<int, string> Held => player.Data.PropsData.Props;

    public BigInteger Count(int id) => Held.TryGetValue(id, out var text) ? Parse(text) : 0;

    public BigInteger Count(PropsType type, int index = 0) => TableMgr.Tables.TbProps.Get(type, index) is { } item ? Count(item.Id) : 0;

    public static int IdOf(PropsType type, int index = 0) => (TableMgr.Tables.TbProps.Get(type, index) ??
        throw new InvalidOperationException($"there is no item {type} {index}")).Id;

    /// <summary>Gives (or with a negative amount takes) without asking whether it is there.</summary>
    public Receipt Add(int id, BigInteger amount)
    {
        var receipt = new Receipt();
        Change(id, amount, receipt);
        return receipt;
    }

    public Receipt Add(PropsType type, BigInteger amount, int index = 0) => amount.IsZero ? new() : Add(IdOf(type, index), amount);

    public Receipt Add(IEnumerable<Item> items, int times = 1)
    {
        var receipt = new Receipt();
        foreach (var item in items) Change(item.Id, item.Num * times, receipt);
        return receipt;
    }

    /// <summary>Gives what was written down in earlier days. What the tables no longer have keeps nobody from the rest.</summary>
    public Receipt AddWritten(IEnumerable<Item> items) => Add(items.Where(item => TableMgr.Tables.TbProps.GetOrDefault(item.Id) is not null));

    /// <summary>Refuses the request when there is not enough.</summary>
    public Receipt Pay(int id, BigInteger amount)
    {
        if (amount.Sign < 0) throw new ArgumentOutOfRangeException(nameof(amount));
        return Add(id, -amount);
    }

    public Receipt Pay(PropsType type, BigInteger amount, int index = 0) => Pay(IdOf(type, index), amount);

    public Receipt Pay(Item price, int times = 1) => Pay(price.Id, price.Num * times);

    void Change(int id, BigInteger amount, Receipt receipt)
    {
        if (amount.IsZero) return;
        if (!TableMgr.Tables.TbProps.DataMap.TryGetValue(id, out var item)) throw new InvalidOperationException($"there is no item {id}");
        if (amount.Sign > 0)
        {
            if (!IsKept(item))
            {
                Open(item, amount, receipt);
                return;
            }
            amount = Exchange(item, amount, receipt);
            if (amount.IsZero) return;
        }
        var now = Count(id) + amount;
        if (now.Sign < 0) throw new Refusal(ErrorCode.PropsNotEnough);
        Held[id] = Text(now);
        receipt.Add(id, amount);
        if (amount.Sign < 0)
        {
            var spent = player.Data.PropsData.CostProps;
            spent[id] = Text((spent.TryGetValue(id, out var s) && s.Length > 0 ? Parse(s) : 0) + amount);
        }
    }

    public static DeltaProps Delta(int id, BigInteger amount) => new() { Id = id, Num = Text(amount) };

    public static BigInteger Parse(string text) => BigInteger.Parse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);

    public static string Text(BigInteger number) => number.ToString(CultureInfo.InvariantCulture);
}

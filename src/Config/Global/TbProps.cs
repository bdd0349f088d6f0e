namespace Cfg.Global;

public sealed partial class TbProps
{
    static readonly List<CfgProps> none = [];

    readonly Dictionary<PropsType, List<CfgProps>> byType = [];
    PairIndex<PropsType, CfgProps> byIndex = null!;

    /// <summary>The item of a kind; <paramref name="index"/> is 0 for kinds with a single item. Null when there is none.</summary>
    public CfgProps? Get(PropsType type, int index) => byIndex[type, index];

    /// <summary>All items of a kind, in the order of the file.</summary>
    public IReadOnlyList<CfgProps> OfType(PropsType type) => byType.GetValueOrDefault(type, none);

    partial void OnLoaded()
    {
        byIndex = new(DataList, row => (row.Type, row.Index));
        foreach (var row in DataList)
        {
            if (!byType.TryGetValue(row.Type, out var rows))
                byType[row.Type] = rows = [];
            rows.Add(row);
        }
    }
}

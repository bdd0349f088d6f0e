namespace Cfg.Equipment;

public sealed partial class TbEquipment
{
    PairIndex<EquipmentType, CfgEquipment> byType = null!;

    /// <summary>Null above the top level: pieces of that level do not merge.</summary>
    public CfgEquipment? Get(EquipmentType type, int level) => byType[type, level];

    public int TopLevel { get; private set; }

    partial void OnLoaded()
    {
        byType = new(DataList, row => (row.Type, row.Level));
        foreach (var row in DataList) TopLevel = Math.Max(TopLevel, row.Level);
    }
}

namespace Cfg.Equipment;

public sealed partial class TbEquipmentCombineGridUnlock
{
    PairIndex<EquipmentType, CfgEquipmentCombineGridUnlock> byType = null!;

    /// <summary>Price of a cell of the board.</summary>
    /// <param name="pos">Counted from 1.</param>
    public CfgEquipmentCombineGridUnlock? Get(EquipmentType type, int pos) => byType[type, pos];

    partial void OnLoaded() => byType = new(DataList, row => (row.Type, row.Pos));
}

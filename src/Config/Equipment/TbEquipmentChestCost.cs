namespace Cfg.Equipment;

public sealed partial class TbEquipmentChestCost
{
    PairIndex<EquipmentType, CfgEquipmentChestCost> byType = null!;

    /// <summary>Price of one opening at a level of the chest.</summary>
    public CfgEquipmentChestCost? Get(EquipmentType type, int level) => byType[type, level];

    partial void OnLoaded() => byType = new(DataList, row => (row.Type, row.Level));
}

namespace Cfg.Equipment;

[Table]
public sealed partial record CfgEquipmentChestUpgrade : TableRecordBase
{
    public int Level { get; init; }
    public int Exp { get; init; }
    public RarityType Rarity { get; init; }
}

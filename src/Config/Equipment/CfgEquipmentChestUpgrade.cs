namespace Cfg.Equipment;

/// <summary>A chest level.</summary>
[Table]
public sealed partial record CfgEquipmentChestUpgrade : TableRecordBase
{
    public int Level { get; init; }
    /// <summary>To the next level.</summary>
    public int Exp { get; init; }
    public RarityType Rarity { get; init; }
}

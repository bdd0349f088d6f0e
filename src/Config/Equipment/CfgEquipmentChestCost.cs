namespace Cfg.Equipment;

/// <summary>Price of a new piece, by kind and chest level.</summary>
[Table]
public sealed partial record CfgEquipmentChestCost : TableRecordBase
{
    public int Id { get; init; }
    public EquipmentType Type { get; init; }
    public int Level { get; init; }
    public BigInteger Cost { get; init; }
}

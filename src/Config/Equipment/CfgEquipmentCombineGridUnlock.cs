namespace Cfg.Equipment;

/// <summary>Price of a cell of the merge board.</summary>
[Table]
public sealed partial record CfgEquipmentCombineGridUnlock : TableRecordBase
{
    public int Id { get; init; }
    public EquipmentType Type { get; init; }
    /// <summary>Counted from 1.</summary>
    public int Pos { get; init; }
    public BigInteger Cost { get; init; }
}

using System.Numerics;

namespace Cfg.Equipment;

[Table]
public sealed partial record CfgEquipmentCombineGridUnlock : TableRecordBase
{
    public int Id { get; init; }
    public EquipmentType Type { get; init; }
    public int Pos { get; init; }
    public BigInteger Cost { get; init; }
}

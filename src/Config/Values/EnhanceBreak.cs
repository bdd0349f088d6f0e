namespace Cfg;

[Value]
public sealed partial record EnhanceBreak : TableRecordBase
{
    public int EquipLevel { get; init; }
    public Item Cost { get; init; } = new();
}

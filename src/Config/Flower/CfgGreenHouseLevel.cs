namespace Cfg.Flower;

/// <summary>A level of the greenhouse.</summary>
[Table]
public sealed partial record CfgGreenHouseLevel : TableRecordBase
{
    public int Level { get; init; }
    public int Exp { get; init; }
    public int Effect1 { get; init; }
    public int Effect2 { get; init; }
    public int Effect3 { get; init; }
    public int Effect4 { get; init; }
    public int Effect5 { get; init; }
    public int Effect6 { get; init; }
    [Text] public int Name { get; init; }
}

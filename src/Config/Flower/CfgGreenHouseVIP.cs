namespace Cfg.Flower;

/// <summary>A VIP level of the farm. Effects are in ten-thousandths.</summary>
[Table]
public sealed partial record CfgGreenHouseVIP : TableRecordBase
{
    public int Level { get; init; }
    public int Exp { get; init; }
    /// <summary>Less time to grow.</summary>
    public int Effect1 { get; init; }
    /// <summary>Chance of a double harvest.</summary>
    public int Effect2 { get; init; }
    /// <summary>More from thefts.</summary>
    public int Effect3 { get; init; }
    /// <summary>Less time for a theft.</summary>
    public int Effect4 { get; init; }
    [Text] public int Name { get; init; }
}

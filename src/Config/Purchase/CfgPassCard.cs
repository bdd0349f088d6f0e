namespace Cfg.Purchase;

/// <summary>A level of the pass.</summary>
[Table]
public sealed partial record CfgPassCard : TableRecordBase
{
    public int Level { get; init; }
    /// <summary>From the level before to this one, so 0 in the first row.</summary>
    public int Exp { get; init; }
    public Item HighReward { get; init; } = new();
    public Item NoneReward { get; init; } = new();
}

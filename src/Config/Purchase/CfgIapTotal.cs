namespace Cfg.Purchase;

/// <summary>A reward for so many purchases.</summary>
[Table]
public sealed partial record CfgIapTotal : TableRecordBase
{
    /// <summary>Number of purchases.</summary>
    public int Day { get; init; }
    public List<Item> Rewards { get; init; } = [];
}

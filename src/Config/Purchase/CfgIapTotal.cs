namespace Cfg.Purchase;

[Table]
public sealed partial record CfgIapTotal : TableRecordBase
{
    public int Day { get; init; }
    public List<Item> Rewards { get; init; } = [];
}

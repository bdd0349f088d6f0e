namespace Cfg.Purchase;

[Table]
public sealed partial record CfgPassCard : TableRecordBase
{
    public int Level { get; init; }
    public int Exp { get; init; }
    public Item HighReward { get; init; } = new();
    public Item NoneReward { get; init; } = new();
}

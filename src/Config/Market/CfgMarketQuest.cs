namespace Cfg.Market;

[Table]
public sealed partial record CfgMarketQuest : TableRecordBase
{
    public int Id { get; init; }
    [IdOf(typeof(CfgMarketQuest))] public int FrontId { get; init; }
    public MarketQuest Type { get; init; }
    public int TargetValue { get; init; }
    public int Param { get; init; }
    public Drops Rewards { get; init; } = new();
    [Text] public int Desc { get; init; }
}

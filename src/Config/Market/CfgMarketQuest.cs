namespace Cfg.Market;

/// <summary>A goal of the shop game.</summary>
[Table]
public sealed partial record CfgMarketQuest : TableRecordBase
{
    public int Id { get; init; }
    [IdOf(typeof(CfgMarketQuest))] public int FrontId { get; init; }
    public MarketQuest Type { get; init; }
    public int TargetValue { get; init; }
    /// <summary>The workbench, where the goal is about one.</summary>
    public int Param { get; init; }
    public Drops Rewards { get; init; } = new();
    [Text] public int Desc { get; init; }
}

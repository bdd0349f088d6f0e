namespace Cfg.Ranking;

/// <summary>Rewards for all that was paid during an event.</summary>
[Table(KeyFields = 0)]
public sealed partial record CfgTotalChargeRewards : TableRecordBase
{
    public int Duration { get; init; }
    [IdOf(typeof(CfgProps))] public int ShowRole { get; init; }
    [IdOf(typeof(CfgProps))] public int ShowSkill { get; init; }
    public Item FreeItem { get; init; } = new();
    /// <summary>By the sum that was paid.</summary>
    public Dictionary<int, List<Item>> Rewards { get; init; } = new();
}

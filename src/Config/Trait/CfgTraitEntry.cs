namespace Cfg.Trait;

/// <summary>A kind of trait that can be rolled.</summary>
[Table]
public sealed partial record CfgTraitEntry : TableRecordBase
{
    public int Id { get; init; }
    public StatsType StatsType { get; init; }
    public bool IsRatio { get; init; }
    public List<QualityInterval> QualityInterval { get; init; } = [];
    [Asset] public string BgPath { get; init; } = "";
}

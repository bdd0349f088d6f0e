namespace Cfg.Global;

/// <summary>Levels earned by watching ads.</summary>
[Table]
public sealed partial record CfgAdVip : TableRecordBase
{
    public int Id { get; init; }
    /// <summary>Ads to the next level; 0 at the top.</summary>
    public int Exp { get; init; }
    public StatsType StatsType1 { get; init; }
    /// <summary>In ten-thousandths, as Addition2.</summary>
    public int Addition1 { get; init; }
    public StatsType StatsType2 { get; init; }
    public int Addition2 { get; init; }
}

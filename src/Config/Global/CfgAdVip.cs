namespace Cfg.Global;

[Table]
public sealed partial record CfgAdVip : TableRecordBase
{
    public int Id { get; init; }
    public int Exp { get; init; }
    public StatsType StatsType1 { get; init; }
    public int Addition1 { get; init; }
    public StatsType StatsType2 { get; init; }
    public int Addition2 { get; init; }
}

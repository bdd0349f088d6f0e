namespace Cfg.Output;

[Table]
public sealed partial record CfgAdConfig : TableRecordBase
{
    public int Id { get; init; }
    public AdType AdType { get; init; }
    public int AdTime { get; init; }
    public int DayFreeCnt { get; init; }
    public int AdFirstFreeTime { get; init; }
    public int AdTimesLimit { get; init; }
    [Text] public int AdText { get; init; }
    public List<GradeReward> AdRewards { get; init; } = [];
}

namespace Cfg.Flower;

[Table]
public sealed partial record CfgGreenHouseRankScore : TableRecordBase
{
    public PropsType Flowers { get; init; }
    public int GainScore { get; init; }
    public int StealScore { get; init; }
}

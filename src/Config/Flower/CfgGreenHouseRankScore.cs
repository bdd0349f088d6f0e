namespace Cfg.Flower;

/// <summary>What flowers count in the farm's ranking, for the server.</summary>
[Table]
public sealed partial record CfgGreenHouseRankScore : TableRecordBase
{
    public PropsType Flowers { get; init; }
    public int GainScore { get; init; }
    public int StealScore { get; init; }
}

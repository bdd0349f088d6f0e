using System.Numerics;

namespace Cfg.Battle;

[Table]
public sealed partial record CfgStats : TableRecordBase
{
    public StatsType StatsType { get; init; }
    [Text] public int GroupName { get; init; }
    public bool IsRatio { get; init; }
    public bool Growth { get; init; }
    public BigInteger Default { get; init; }
    public int MaxLevel { get; init; }
    [Text] public int Name { get; init; }
    [Text] public int DescName { get; init; }
    [Text] public int Desc { get; init; }
    [Asset] public string Icon { get; init; } = "";
    [Asset] public string IconGrey { get; init; } = "";
    public int PreStatsLevel { get; init; }
}

namespace Cfg.Battle;

/// <summary>A stat, its name and what it starts from.</summary>
[Table]
public sealed partial record CfgStats : TableRecordBase
{
    public StatsType StatsType { get; init; }
    /// <summary>Without a group the stat is not listed.</summary>
    [Text] public int GroupName { get; init; }
    /// <summary>In ten-thousandths, shown as a percentage.</summary>
    public bool IsRatio { get; init; }
    /// <summary>Shown on the merge board.</summary>
    public bool Growth { get; init; }
    public BigInteger Default { get; init; }
    public int MaxLevel { get; init; }
    [Text] public int Name { get; init; }
    [Text] public int DescName { get; init; }
    [Text] public int Desc { get; init; }
    [Asset] public string Icon { get; init; } = "";
    [Asset] public string IconGrey { get; init; } = "";
    /// <summary>0 starts at level 1, anything else at 0.</summary>
    public int PreStatsLevel { get; init; }
}

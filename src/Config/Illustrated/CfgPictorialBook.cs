namespace Cfg.Illustrated;

/// <summary>An entry of the book: its members, and the stat that it raises.</summary>
[Table]
public sealed partial record CfgPictorialBook : TableRecordBase
{
    public int Id { get; init; }
    public LockCfg LockCfg { get; init; } = new();
    public PropsType PropsType { get; init; }
    public StatsType StatsType { get; init; }
    /// <summary>All must have a level before the entry can have it.</summary>
    [IdOf(typeof(CfgProps))] public List<int> Ids { get; init; } = [];
    public bool IsRatio { get; init; }
    public GradeValue UpgradeValue { get; init; } = new();
    [Text] public int Name { get; init; }
}

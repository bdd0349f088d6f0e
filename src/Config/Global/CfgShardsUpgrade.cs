namespace Cfg.Global;

/// <summary>Copies needed for the next level, by range of levels.</summary>
[Table]
public sealed partial record CfgShardsUpgrade : TableRecordBase
{
    public int Id { get; init; }
    /// <summary>Holds the level that the step leads to.</summary>
    public Interval LevelRange { get; init; } = new();
    public int SkillCost { get; init; }
    public int PetCost { get; init; }
    public int GearCost { get; init; }
}

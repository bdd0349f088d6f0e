namespace Cfg.Global;

[Table]
public sealed partial record CfgShardsUpgrade : TableRecordBase
{
    public int Id { get; init; }
    public Interval LevelRange { get; init; } = new();
    public int SkillCost { get; init; }
    public int PetCost { get; init; }
    public int GearCost { get; init; }
}

namespace Cfg.Gear;

/// <summary>A magic weapon of the leader.</summary>
[Table]
public sealed partial record CfgWeapon : TableRecordBase, IGear
{
    public int Id { get; init; }
    public bool Valid { get; init; }
    public RarityType Rarity { get; init; }
    public GradeValue OwnedEffect { get; init; } = new();
    public List<StatsAddGrade> EquippedEffects { get; init; } = [];
    [IdOf(typeof(CfgSkill))] public int SkillId { get; init; }
    [Text] public int Name { get; init; }
    [Asset] public string IconPath { get; init; } = "";
}

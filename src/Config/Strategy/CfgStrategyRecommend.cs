using Cfg.Gear;
using Cfg.Pet;

namespace Cfg.Strategy;

/// <summary>A line-up that the game recommends.</summary>
[Table]
public sealed partial record CfgStrategyRecommend : TableRecordBase
{
    public int Id { get; init; }
    public int Page { get; init; }
    [IdOf(typeof(CfgSkill))] public List<int> SkillRec { get; init; } = [];
    [IdOf(typeof(CfgPet))] public List<int> PetRec { get; init; } = [];
    [IdOf(typeof(CfgWeapon))] public int MWRec { get; init; }
    [IdOf(typeof(CfgArmor))] public int MARec { get; init; }
    [Text] public int Name { get; init; }
    [Text] public int Des { get; init; }
}

using Cfg.Global;

namespace Cfg.Output;

[Table]
public sealed partial record CfgShopSummon : TableRecordBase
{
    public int Level { get; init; }
    public int Exp { get; init; }
    public List<SummonPossibility> SummonPossibilities { get; init; } = [];
    public RarityType ShowRarity { get; init; }
    public RarityType ShowRarityEffect { get; init; }
    public string RarityLight { get; init; } = "";
    [Ref(typeof(CfgProps))] public List<int> ShowSkillProp { get; init; } = [];
    [Ref(typeof(CfgProps))] public List<int> ShowPetProp { get; init; } = [];
    [Ref(typeof(CfgProps))] public List<int> ShowWeaponProp { get; init; } = [];
    [Ref(typeof(CfgProps))] public List<int> ShowArmorProp { get; init; } = [];
}

namespace Cfg.Output;

/// <summary>A summon level and its odds, the same for gear, skills and pets.</summary>
[Table]
public sealed partial record CfgShopSummon : TableRecordBase
{
    public int Level { get; init; }
    /// <summary>0 at the top.</summary>
    public int Exp { get; init; }
    /// <summary>In millionths, from the lowest rarity up.</summary>
    public List<SummonPossibility> SummonPossibilities { get; init; } = [];
    public RarityType ShowRarity { get; init; }
    public RarityType ShowRarityEffect { get; init; }
    /// <summary>A colour such as #ff8800.</summary>
    public string RarityLight { get; init; } = "";
    [Ref(typeof(CfgProps))] public List<int> ShowSkillProp { get; init; } = [];
    [Ref(typeof(CfgProps))] public List<int> ShowPetProp { get; init; } = [];
    [Ref(typeof(CfgProps))] public List<int> ShowWeaponProp { get; init; } = [];
    [Ref(typeof(CfgProps))] public List<int> ShowArmorProp { get; init; } = [];
}

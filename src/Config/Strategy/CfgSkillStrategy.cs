using Cfg.Relic;

namespace Cfg.Strategy;

/// <summary>A family of skills that strengthen each other.</summary>
[Table]
public sealed partial record CfgSkillStrategy : TableRecordBase, IFamily
{
    public SkillStrategy Type { get; init; }
    [IdOf(typeof(CfgSkill))] public List<int> Skills { get; init; } = [];
    [IdOf(typeof(CfgRelic))] public List<int> Relic { get; init; } = [];
    /// <summary>Entry i counts with more than i points; Relic and EffectDes go with it.</summary>
    public List<List<StatsAdd>> Effects { get; init; } = [];
    /// <summary>0 makes the text from the effects.</summary>
    [Text] public List<int> EffectDes { get; init; } = [];
    [Text] public int Name { get; init; }
    [Text] public int Des { get; init; }
    [Asset] public string IconPath { get; init; } = "";

    int IFamily.Id => (int)Type;
    List<int> IFamily.Members => Skills;
}

using Cfg.Battle;
using Cfg.Relic;

namespace Cfg.Strategy;

[Table]
public sealed partial record CfgSkillStrategy : TableRecordBase
{
    public SkillStrategy Type { get; init; }
    [IdOf(typeof(CfgSkill))] public List<int> Skills { get; init; } = [];
    [IdOf(typeof(CfgRelic))] public List<int> Relic { get; init; } = [];
    public List<List<StatsAdd>> Effects { get; init; } = [];
    [Text] public List<int> EffectDes { get; init; } = [];
    [Text] public int Name { get; init; }
    [Text] public int Des { get; init; }
    [Asset] public string IconPath { get; init; } = "";
}

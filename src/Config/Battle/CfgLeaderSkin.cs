using Cfg.Global;

namespace Cfg.Battle;

[Table]
public sealed partial record CfgLeaderSkin : TableRecordBase
{
    [IdOf(typeof(CfgProps))] public int Id { get; init; }
    [IdOf(typeof(CfgLeader))] public int LeaderId { get; init; }
    public Quality Quality { get; init; }
    [IdOf(typeof(CfgProps))] public int ShardsId { get; init; }
    public int ShardsNum { get; init; }
    public List<StatsAdd> Effects { get; init; } = [];
    [IdOf(typeof(CfgSkill))] public int Skill { get; init; }
    [Text] public int Name { get; init; }
    public string SkinName { get; init; } = "";
    [Asset] public string IconPath { get; init; } = "";
}

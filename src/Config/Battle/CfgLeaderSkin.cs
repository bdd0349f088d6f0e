namespace Cfg.Battle;

/// <summary>A skin. Its id is that of its item too.</summary>
[Table]
public sealed partial record CfgLeaderSkin : TableRecordBase
{
    [IdOf(typeof(CfgProps))] public int Id { get; init; }
    [IdOf(typeof(CfgLeader))] public int LeaderId { get; init; }
    public Quality Quality { get; init; }
    /// <summary>0 when shards do not unlock it.</summary>
    [IdOf(typeof(CfgProps))] public int ShardsId { get; init; }
    public int ShardsNum { get; init; }
    public List<StatsAdd> Effects { get; init; } = [];
    [IdOf(typeof(CfgSkill))] public int Skill { get; init; }
    [Text] public int Name { get; init; }
    public string SkinName { get; init; } = "";
    [Asset] public string IconPath { get; init; } = "";
}

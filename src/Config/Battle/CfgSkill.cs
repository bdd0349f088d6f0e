using Cfg.Strategy;

namespace Cfg.Battle;

/// <summary>A skill of the player, a leader, a weapon, an armour or a relic.</summary>
[Table]
public sealed partial record CfgSkill : TableRecordBase, IMember
{
    public int Id { get; init; }
    /// <summary>Listed in the skills window.</summary>
    public bool Valid { get; init; }
    public SkillType Type { get; init; }
    public RarityType Rarity { get; init; }
    public SkillStrategy StrategyType { get; init; }
    public int StrategyNum { get; init; }
    public GradeValue OwnedEffect { get; init; } = new();
    /// <summary>In ten-thousandths for most skills.</summary>
    public GradeValue EffectValue { get; init; } = new();
    public float CoolDown { get; init; }
    /// <summary>In seconds; -1 until something ends it.</summary>
    public float Duration { get; init; }
    /// <summary>Firings a second; 0 fires once.</summary>
    public float EffectSpeed { get; init; }
    public int EffectRange { get; init; }
    public float EffectDelay { get; init; }
    public float EffectFade { get; init; }
    public int EffectType { get; init; }
    [IdOf(typeof(CfgBullet))] public List<int> EffectBullets { get; init; } = [];
    /// <summary>What they mean depends on Type.</summary>
    public List<int> ExtraParams { get; init; } = [];
    [Text] public int Name { get; init; }
    /// <summary>Its placeholders depend on Type, see GetSkillDesc.</summary>
    [Text] public int Des { get; init; }
    [Asset] public string IconPath { get; init; } = "";
    [Asset] public string GrayIconPath { get; init; } = "";
    [Asset] public string ResPath { get; init; } = "";
    [Asset] public List<string> SubResPath { get; init; } = [];

    int IMember.Family => (int)StrategyType;
    int IMember.Points => StrategyNum;
}

namespace Cfg.Battle;

[Table]
public sealed partial record CfgSkill : TableRecordBase
{
    public int Id { get; init; }
    public bool Valid { get; init; }
    public SkillType Type { get; init; }
    public RarityType Rarity { get; init; }
    public SkillStrategy StrategyType { get; init; }
    public int StrategyNum { get; init; }
    public GradeValue OwnedEffect { get; init; } = new();
    public GradeValue EffectValue { get; init; } = new();
    public float CoolDown { get; init; }
    public float Duration { get; init; }
    public float EffectSpeed { get; init; }
    public int EffectRange { get; init; }
    public float EffectDelay { get; init; }
    public float EffectFade { get; init; }
    public int EffectType { get; init; }
    [IdOf(typeof(CfgBullet))] public List<int> EffectBullets { get; init; } = [];
    public List<int> ExtraParams { get; init; } = [];
    [Text] public int Name { get; init; }
    [Text] public int Des { get; init; }
    [Asset] public string IconPath { get; init; } = "";
    [Asset] public string GrayIconPath { get; init; } = "";
    [Asset] public string ResPath { get; init; } = "";
    [Asset] public List<string> SubResPath { get; init; } = [];
}

namespace Cfg.Trait;

/// <summary>Effects of traits, for the server.</summary>
[Table]
public sealed partial record CfgTraitEffect : TableRecordBase
{
    public int Id { get; init; }
    [Text] public int Name { get; init; }
    [Text] public int Dsc { get; init; }
    public bool IsRatio { get; init; }
    public List<TraitEffectLevel> TraitEffectLevels { get; init; } = [];
    [Asset] public string IconPath { get; init; } = "";
    [Asset] public string BgPath { get; init; } = "";
}

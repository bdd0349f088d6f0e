namespace Cfg.Trait;

/// <summary>A trait level and its odds.</summary>
[Table]
public sealed partial record CfgTraitRoll : TableRecordBase
{
    public int Id { get; init; }
    /// <summary>0 at the top.</summary>
    public int Exp { get; init; }
    /// <summary>Chances in ten-thousandths.</summary>
    public Dictionary<PropsType, List<QualityPossibility>> RarityRate { get; init; } = new();
}

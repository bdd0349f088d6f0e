namespace Cfg.Trait;

[Table]
public sealed partial record CfgTraitRoll : TableRecordBase
{
    public int Id { get; init; }
    public int Exp { get; init; }
    public Dictionary<PropsType, List<QualityPossibility>> RarityRate { get; init; } = new();
}

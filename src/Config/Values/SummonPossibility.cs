namespace Cfg;

[Value]
public sealed partial record SummonPossibility : TableRecordBase
{
    public RarityType Rarity { get; init; }
    public int Possibility { get; init; }
}

namespace Cfg;

[Value]
public sealed partial record QualityPossibility : TableRecordBase
{
    public Quality Quality { get; init; }
    public int Possibility { get; init; }
}

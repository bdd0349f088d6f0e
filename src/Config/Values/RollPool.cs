namespace Cfg;

[Value]
public sealed partial record RollPool : TableRecordBase
{
    public PropsType PropsType { get; init; }
    public int Num { get; init; }
    public RollType RollType { get; init; }
    public int Possibility { get; init; }
    public List<SummonPossibility> SummonPossibilitys { get; init; } = [];
}

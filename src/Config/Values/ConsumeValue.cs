namespace Cfg;

[Value]
public sealed partial record ConsumeValue : TableRecordBase
{
    public int Count { get; init; }
    public int Consume { get; init; }
}

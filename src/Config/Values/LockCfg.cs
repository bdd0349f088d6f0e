namespace Cfg;

[Value]
public sealed partial record LockCfg : TableRecordBase
{
    public int FrontId { get; init; }
    public LockType LockType { get; init; }
    public List<int> LockParams { get; init; } = [];
}

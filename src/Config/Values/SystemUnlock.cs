namespace Cfg;

[Value]
public sealed partial record SystemUnlock : TableRecordBase
{
    public string UnlockType { get; init; } = "";
    public List<string> Value { get; init; } = [];
}

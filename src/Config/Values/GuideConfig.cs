namespace Cfg;

[Value]
public sealed partial record GuideConfig : TableRecordBase
{
    public int Type { get; init; }
    public List<string> Params { get; init; } = [];
}

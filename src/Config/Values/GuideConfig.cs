namespace Cfg;

/// <summary>A condition or an event of a lesson, with its parameters.</summary>
[Value]
public sealed partial record GuideConfig : TableRecordBase
{
    public int Type { get; init; }
    public List<string> Params { get; init; } = [];
}

namespace Cfg;

[Value]
public sealed partial record StatsAddGrade : TableRecordBase
{
    public StatsType Type { get; init; }
    public GradeValueBint Value { get; init; } = new();
    public bool IsRatio { get; init; }
}

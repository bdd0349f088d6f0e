namespace Cfg;

/// <summary>A bonus that grows with a level; a ratio is in ten-thousandths.</summary>
[Value]
public sealed partial record StatsAddGrade : TableRecordBase
{
    public StatsType Type { get; init; }
    public GradeValueBint Value { get; init; } = new();
    public bool IsRatio { get; init; }
}

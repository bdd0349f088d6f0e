namespace Cfg;

/// <summary>A value that rises by <see cref="Delta"/> every <see cref="Grade"/> levels.</summary>
[Value]
public sealed partial record GradeValue : TableRecordBase
{
    public long Base { get; init; }
    public long Delta { get; init; }
    public long Grade { get; init; } = 1;

    /// <summary>Levels 1 to Grade give Base, the next Grade levels Base + Delta, and so on.</summary>
    public long GetValue(int level) => Base + Delta * (long)MathF.Floor((level - 1f) / Grade);
}

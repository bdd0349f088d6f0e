namespace Cfg;

/// <summary>A value that rises by <see cref="Delta"/> / <see cref="Grade"/> with every level.</summary>
[Value]
public sealed partial record GradeValueBint : TableRecordBase
{
    public BigInteger Base { get; init; }
    public BigInteger Delta { get; init; }
    public BigInteger Grade { get; init; } = 1;

    public BigInteger GetValue(int level) => Base + Delta * (level - 1) / Grade;
}

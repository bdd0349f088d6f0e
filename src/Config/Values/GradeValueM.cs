namespace Cfg;

/// <summary>A value that is multiplied by <see cref="DeltaM"/> with every level after the first.</summary>
[Value]
public sealed partial record GradeValueM : TableRecordBase
{
    public long BaseM { get; init; }
    public float DeltaM { get; init; }
    public long GradeM { get; init; }

    /// <summary>Rounds at every level, halves to even, so that client and server agree on the last digit.</summary>
    public long GetValue(int level)
    {
        if (level == 0)
            return 0;
        var value = BaseM;
        for (var i = 1; i < level; i++)
            value = checked((long)MathF.Round(value * DeltaM));
        return value;
    }
}

namespace Cfg;

[Value]
public sealed partial record GradeReward : TableRecordBase
{
    public int Level { get; init; }
    /// <summary>Views to the next level.</summary>
    public int Exp { get; init; }
    public int RewardNum { get; init; }
}

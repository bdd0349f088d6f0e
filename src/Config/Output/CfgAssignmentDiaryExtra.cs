namespace Cfg.Output;

/// <summary>A reward for so many claimed diary tasks.</summary>
[Table]
public sealed partial record CfgAssignmentDiaryExtra : TableRecordBase
{
    public int Id { get; init; }
    public int Progress { get; init; }
    public Item Reward { get; init; } = new();
}

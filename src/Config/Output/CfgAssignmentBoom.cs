namespace Cfg.Output;

/// <summary>A timed race through the main line.</summary>
[Table]
public sealed partial record CfgAssignmentBoom : TableRecordBase
{
    public int Id { get; init; }
    /// <summary>The item of the leader that invites to it.</summary>
    [IdOf(typeof(CfgProps))] public int PropId { get; init; }
    public int TaskTime { get; init; }
    /// <summary>Each must be passed, not just reached.</summary>
    [IdOf(typeof(CfgMainStage))] public List<int> TaskStageId { get; init; } = [];
    public List<Drops> Rewards { get; init; } = [];
    [Asset] public List<string> IconPath { get; init; } = [];
}

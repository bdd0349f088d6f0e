using Cfg.Battle;
using Cfg.Global;

namespace Cfg.Output;

[Table]
public sealed partial record CfgAssignmentBoom : TableRecordBase
{
    public int Id { get; init; }
    [IdOf(typeof(CfgProps))] public int PropId { get; init; }
    public int TaskTime { get; init; }
    [IdOf(typeof(CfgMainStage))] public List<int> TaskStageId { get; init; } = [];
    public List<Drops> Rewards { get; init; } = [];
    [Asset] public List<string> IconPath { get; init; } = [];
}

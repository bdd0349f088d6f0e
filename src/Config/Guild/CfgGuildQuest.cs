/*
 * Joins a goal, given by an action type and a required number, with equipment, stat, item and
 * stage types that can qualify it. Both reward lists start empty, not null.
 */
namespace Cfg.Guild;

/// <summary>A guild task, for the server.</summary>
[Table]
public sealed partial record CfgGuildQuest : TableRecordBase
{
    public int Id { get; init; }
    public int QuestType { get; init; }
    public int Level { get; init; }
    public int NumRequire { get; init; }
    public TaskActionType TaskActionType { get; init; }
    public EquipmentType EquipmentType { get; init; }
    public StatsType StatsType { get; init; }
    public PropsType PropsType { get; init; }
    public StageType StageType { get; init; }
    public List<Item> Reward { get; init; } = [];
    public List<Item> VipReward { get; init; } = [];
}

/*
 * Describes a node by its place, its cost and gain by level, and its links to other nodes of the
 * same table.
 */
namespace Cfg.Guild;

/// <summary>A node of the guild's tree.</summary>
[Table]
public sealed partial record CfgGuildTree : TableRecordBase
{
    public int Id { get; init; }
    /// <summary>Place within the row, from 0.</summary>
    public int Pos { get; init; }
    public StatsType Type { get; init; }
    public bool IsRatio { get; init; }
    /// <summary>
    /// Ids from this same table, so renumbering a node means changing the rows that name it here.
    /// </summary>
    [IdOf(typeof(CfgGuildTree))] public List<int> Condition { get; init; } = [];
    public int MaxLevel { get; init; }
    public GradeValueM ResourceCost { get; init; } = new();
    public GradeValueM TimeCost { get; init; } = new();
    public GradeValue Improvement { get; init; } = new();
    [Text] public int TitleId { get; init; }
    [Text] public int DesId { get; init; }
    [Asset] public string IconPath { get; init; } = "";
    [Asset] public string IconGrayPath { get; init; } = "";
}

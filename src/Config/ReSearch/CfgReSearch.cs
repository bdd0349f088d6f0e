namespace Cfg.ReSearch;

/// <summary>A node of the research tree.</summary>
[Table]
public sealed partial record CfgReSearch : TableRecordBase
{
    public int Id { get; init; }
    public StatsType Type { get; init; }
    public bool IsRatio { get; init; }
    /// <summary>Nodes that must be complete.</summary>
    [IdOf(typeof(CfgReSearch))] public List<int> Condition { get; init; } = [];
    public int MaxLevel { get; init; }
    public GradeValueM ResourceCost { get; init; } = new();
    /// <summary>In seconds.</summary>
    public GradeValueM TimeCost { get; init; } = new();
    public GradeValue Improvement { get; init; } = new();
    [Text] public int TitleId { get; init; }
    [Text] public int DesId { get; init; }
    [Asset] public string IconPath { get; init; } = "";
    [Asset] public string IconGrayPath { get; init; } = "";
}

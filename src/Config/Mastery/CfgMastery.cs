namespace Cfg.Mastery;

/// <summary>A node of one of the two mastery trees.</summary>
[Table]
public sealed partial record CfgMastery : TableRecordBase
{
    public int Id { get; init; }
    public bool IsPromotion { get; init; }
    /// <summary>Only one node of the row can have levels.</summary>
    public bool IsSingleRow { get; init; }
    public int Row { get; init; }
    public int RowNodeCount { get; init; }
    public int Index { get; init; }
    public bool UnlockByAnyFront { get; init; }
    [IdOf(typeof(CfgMastery))] public List<int> FrontIds { get; init; } = [];
    public bool IsRatio { get; init; }
    /// <summary>For every level.</summary>
    public StatsValue StatsValue { get; init; } = new();
    public int MaxLevel { get; init; }
    public int Cost { get; init; }
    [Text] public int Name { get; init; }
    [Text] public int Desc { get; init; }

    /// <summary>Where the node stands in its row, from the middle.</summary>
    public float GetPosX() => (RowNodeCount, Index) switch
    {
        (3, 1) => -160,
        (3, 2) => 0,
        (3, _) => 160,
        (2, 1) => -80,
        (2, _) => 80,
        _ => 0,
    };
}

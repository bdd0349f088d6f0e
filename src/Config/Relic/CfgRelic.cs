namespace Cfg.Relic;

/// <summary>A relic.</summary>
[Table]
public sealed partial record CfgRelic : TableRecordBase
{
    public int Id { get; init; }
    public RarityType Rarity { get; init; }
    /// <summary>None for those that families of skills and pets lend: nobody can own them.</summary>
    public RelicClass Class { get; init; }
    public bool IsLent => Class == RelicClass.None;
    public RelicType Type { get; init; }
    public BigInteger Cost { get; init; }
    public LockCfg LockCfg { get; init; } = new();
    /// <summary>Below the highest level; there it is MaxOwnedEffect.</summary>
    public GradeValue OwnedEffect { get; init; } = new();
    public long MaxOwnedEffect { get; init; }
    [Asset] public string IconPath { get; init; } = "";
    [Text] public int Name { get; init; }
    [Text] public int Desc { get; init; }
    /// <summary>What they mean depends on Type, as with GradeParams.</summary>
    public List<int> Params { get; init; } = [];
    public List<GradeValue> GradeParams { get; init; } = [];
}

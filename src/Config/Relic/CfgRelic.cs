using System.Numerics;

namespace Cfg.Relic;

[Table]
public sealed partial record CfgRelic : TableRecordBase
{
    public int Id { get; init; }
    public RarityType Rarity { get; init; }
    public RelicClass Class { get; init; }
    public RelicType Type { get; init; }
    public BigInteger Cost { get; init; }
    public LockCfg LockCfg { get; init; } = new();
    public GradeValue OwnedEffect { get; init; } = new();
    public long MaxOwnedEffect { get; init; }
    [Asset] public string IconPath { get; init; } = "";
    [Text] public int Name { get; init; }
    [Text] public int Desc { get; init; }
    public List<int> Params { get; init; } = [];
    public List<GradeValue> GradeParams { get; init; } = [];
}

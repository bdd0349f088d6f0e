namespace Cfg.Equipment;

/// <summary>The places of one kind of equipment that can be enhanced.</summary>
[Table]
public sealed partial record CfgEquipmentEnhance : TableRecordBase
{
    public EquipmentType EquipmentType { get; init; }
    [Text] public List<int> Names { get; init; } = [];
    /// <summary>Level of the worn piece that opens each place.</summary>
    public List<int> UnlockLevels { get; init; } = [];
    /// <summary>For each place, by the level at which it stops until this is paid.</summary>
    public List<Dictionary<int, EnhanceBreak>> BreakCost { get; init; } = [];
    /// <summary>By level, then by place.</summary>
    public List<List<EnhanceInfo>> Stats { get; init; } = [];
    [Asset] public List<string> Icons { get; init; } = [];
}

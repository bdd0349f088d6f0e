namespace Cfg.Equipment;

[Table]
public sealed partial record CfgEquipmentEnhance : TableRecordBase
{
    public EquipmentType EquipmentType { get; init; }
    [Text] public List<int> Names { get; init; } = [];
    public List<int> UnlockLevels { get; init; } = [];
    public List<Dictionary<int, EnhanceBreak>> BreakCost { get; init; } = [];
    public List<List<EnhanceInfo>> Stats { get; init; } = [];
    [Asset] public List<string> Icons { get; init; } = [];
}

/*
 * Bundles the starting lesson, items and equipment numbers in a record without key fields, so no
 * id selects it.
 */
namespace Cfg.Global;

/// <summary>What a new account starts with.</summary>
[Table(KeyFields = 0)]
public sealed partial record CfgInitial : TableRecordBase
{
    [IdOf(typeof(CfgGuide))] public int InitialGuide { get; init; }
    public List<Item> InitialResources { get; init; } = [];
    public Dictionary<EquipmentType, int> InitialEquipments { get; init; } = new();
    public Item InitialHead { get; init; } = new();
}

namespace Cfg.Equipment;

/// <summary>A piece of the merge board.</summary>
[Table]
public sealed partial record CfgEquipment : TableRecordBase
{
    public int Id { get; init; }
    public EquipmentType Type { get; init; }
    public int Level { get; init; }
    public List<StatsValue> Stats { get; init; } = [];
    public RarityType Rarity { get; init; }
    public int Icon { get; init; }
    [Text] public int Name { get; init; }

    public string GetIconPath() => $"Assets/Res/Textures/UI/icon_Main_Equipments_{Type}/{Icon}.png";
}

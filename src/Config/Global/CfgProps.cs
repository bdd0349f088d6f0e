namespace Cfg.Global;

/// <summary>An item: everything that can be owned, won or paid with.</summary>
[Table]
public sealed partial record CfgProps : TableRecordBase
{
    public int Id { get; init; }
    public PropsType Type { get; init; }
    public RarityType Rarity { get; init; }
    [Text] public int Name { get; init; }
    [Text] public int Desc { get; init; }
    /// <summary>How to get it.</summary>
    [Text] public int GetDesc { get; init; }
    [Asset] public string Icon { get; init; } = "";
    /// <summary>The thing's id within its kind (TbSkill, TbPet ...); 0 for kinds with a single item.</summary>
    public int Index { get; init; }
}

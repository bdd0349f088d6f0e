namespace Cfg.Global;

[Table]
public sealed partial record CfgProps : TableRecordBase
{
    public int Id { get; init; }
    public PropsType Type { get; init; }
    public RarityType Rarity { get; init; }
    [Text] public int Name { get; init; }
    [Text] public int Desc { get; init; }
    [Text] public int GetDesc { get; init; }
    [Asset] public string Icon { get; init; } = "";
    public int Index { get; init; }
}

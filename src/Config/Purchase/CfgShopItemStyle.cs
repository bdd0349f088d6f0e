namespace Cfg.Purchase;

[Table]
public sealed partial record CfgShopItemStyle : TableRecordBase
{
    public int Id { get; init; }
    public int Style { get; init; }
    public List<int> Tag { get; init; } = [];
    [Asset] public string BgPath { get; init; } = "";
    [Asset] public string AnimPath { get; init; } = "";
    [Asset] public string PrefabPath { get; init; } = "";
}

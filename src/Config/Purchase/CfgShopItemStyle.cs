namespace Cfg.Purchase;

/// <summary>The look of a pack's card.</summary>
[Table]
public sealed partial record CfgShopItemStyle : TableRecordBase
{
    public int Id { get; init; }
    /// <summary>1 a line, 2 a box.</summary>
    public int Style { get; init; }
    public List<int> Tag { get; init; } = [];
    [Asset] public string BgPath { get; init; } = "";
    [Asset] public string AnimPath { get; init; } = "";
    [Asset] public string PrefabPath { get; init; } = "";
}

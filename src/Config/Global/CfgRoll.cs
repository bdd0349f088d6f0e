namespace Cfg.Global;

/// <summary>What a roll of the server can give.</summary>
[Table]
public sealed partial record CfgRoll : TableRecordBase
{
    public int Id { get; init; }
    [IdOf(typeof(CfgProps))] public int Item { get; init; }
    public RollType RollType { get; init; }
    public List<RollPool> MineChest { get; init; } = [];
}

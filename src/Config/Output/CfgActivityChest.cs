/*
 * Keeps drops, ad ids and the data for draws by item kind and rarity side by side in one row.
 */
namespace Cfg.Output;

/// <summary>A chest that an item of kind ActivityChest opens.</summary>
[Table]
public sealed partial record CfgActivityChest : TableRecordBase
{
    public int Id { get; init; }
    public int Num { get; init; }
    public RollType RollType { get; init; }
    public List<Drops> DropList { get; init; } = [];
    [IdOf(typeof(CfgAdConfig))] public List<int> DropAdList { get; init; } = [];
    public List<PropsType> PropsTypes { get; init; } = [];
    /// <summary>
    /// Lower end of the rarity range that MaxRarityType closes.
    /// </summary>
    public RarityType MinRarityType { get; init; }
    public RarityType MaxRarityType { get; init; }
    public List<SummonPossibility> SummonPossibilities { get; init; } = [];
}

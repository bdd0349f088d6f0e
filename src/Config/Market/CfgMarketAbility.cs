/*
 * Pairs a price with an effect that Type selects and Param and ParamList supply with numbers.
 */
namespace Cfg.Market;

/// <summary>An improvement of the shop game, bought once.</summary>
[Table]
public sealed partial record CfgMarketAbility : TableRecordBase
{
    public int Id { get; init; }
    /// <summary>
    /// A BigInteger, so a price may exceed the range of long.
    /// </summary>
    public BigInteger Cost { get; init; }
    public MarketAbility Type { get; init; }
    public int Param { get; init; }
    public List<int> ParamList { get; init; } = [];
    [Text] public int Name { get; init; }
    [Text] public int Desc { get; init; }
    [Asset] public string Icon { get; init; } = "";
}

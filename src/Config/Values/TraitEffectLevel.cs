namespace Cfg;

[Value]
public sealed partial record TraitEffectLevel : TableRecordBase
{
    public int Level { get; init; }
    public List<StatsAdd> Effects { get; init; } = [];
}

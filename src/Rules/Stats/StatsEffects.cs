namespace Halvost.Rules;

/// <summary>What one source adds to the stats: plain amounts, and ratios in ten-thousandths.</summary>
public sealed class StatsEffects
{
    public Dictionary<StatsType, BigInteger> Flat { get; } = [];
    public Dictionary<StatsType, BigInteger> Ratio { get; } = [];

    public void Deconstruct(out Dictionary<StatsType, BigInteger> flat, out Dictionary<StatsType, BigInteger> ratio) => (flat, ratio) = (Flat, Ratio);

    public BigInteger Get(StatsType type, bool isRatio) => (isRatio ? Ratio : Flat).GetValueOrDefault(type);

    public void Add(StatsType type, BigInteger value, bool isRatio)
    {
        var map = isRatio ? Ratio : Flat;
        map[type] = map.GetValueOrDefault(type) + value;
    }

    public void Add(StatsAdd effect) => Add(effect.Type, effect.Value, effect.IsRatio);

    public void Add(StatsAddGrade effect, int level) => Add(effect.Type, effect.Value.GetValue(level), effect.IsRatio);

    public void Clear()
    {
        Flat.Clear();
        Ratio.Clear();
    }

    public void CopyFrom(StatsEffects other)
    {
        Clear();
        foreach (var (type, value) in other.Flat) Flat[type] = value;
        foreach (var (type, value) in other.Ratio) Ratio[type] = value;
    }
}

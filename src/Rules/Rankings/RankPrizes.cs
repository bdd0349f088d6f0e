namespace Halvost.Rules;

/// <summary>Tables of prizes name the last rank of each range; the next range begins after it.</summary>
public static class RankPrizes
{
    /// <summary>The range that a rank belongs to, by its last rank; 0 for ranks beyond all.</summary>
    public static int RangeOf(IReadOnlyDictionary<int, List<Item>> prizes, int rank)
    {
        var found = 0;
        foreach (var last in prizes.Keys)
            if (last >= rank && (found == 0 || last < found)) found = last;
        return found;
    }

    /// <summary>The first rank of the range that ends with this one.</summary>
    public static int FirstOf(IReadOnlyDictionary<int, List<Item>> prizes, int last) => prizes.Keys.Where(before => before < last).DefaultIfEmpty().Max() + 1;

    public static List<Item> Of(IReadOnlyDictionary<int, List<Item>> prizes, int rank) => prizes.TryGetValue(RangeOf(prizes, rank), out var items) ? items : [];
}

namespace Halvost.UI;

/// <summary>A row of the rewards that a ranking pays at its end: the arena's, and the farm's.</summary>
public sealed partial class ArenaRewardCellComps
{
    const int medals = 3;

    /// <param name="last">The last rank that gets it; below 1 for all after the row before.</param>
    /// <param name="isOwn">It is the player's own.</param>
    public void Show(int first, int last, IReadOnlyList<Item> rewards, bool isOwn)
    {
        var isTop = last is >= 1 and <= medals;
        mImgRankIcon.Node.SetActive(isTop);
        if (isTop) SpriteLoadHelper.LoadSprite(mImgRankIcon, $"kit/rank-{last}");
        mTmpRank.Value = isTop ? "" : last < 1 ? $"{first - 1}+" : first == last ? $"{last}" : $"{first}~{last}";
        SpriteLoadHelper.LoadSprite(mImgBg, isOwn ? "kit/row-self" : "kit/row");
        ShopItemExt.ShowItems(mRewardPropCompsItemList, rewards);
    }

    /// <summary>All prizes of a ranking, by the last rank of each, with the player's own marked.</summary>
    /// <param name="rank">Of the player; 0 for none.</param>
    public static void Show(IReadOnlyList<ArenaRewardCellComps> rows, IReadOnlyDictionary<int, List<Item>> prizes, int rank)
    {
        var (own, i) = (rank > 0 ? RankPrizes.RangeOf(prizes, rank) : 0, 0);
        foreach (var (last, items) in prizes.Take(rows.Count))
        {
            rows[i].Root.SetActive(true);
            rows[i++].Show(RankPrizes.FirstOf(prizes, last), last, items, last == own);
        }
        for (; i < rows.Count; i++) rows[i].Root.SetActive(false);
    }

    /// <summary>The row that a rank belongs to; of ranks beyond all, the last.</summary>
    /// <param name="lasts">The last rank of each row, in their order.</param>
    public static int RowOf(IReadOnlyList<int> lasts, int rank)
    {
        for (var i = 0; i < lasts.Count - 1; i++)
            if (lasts[i] >= rank) return i;
        return lasts.Count - 1;
    }
}

namespace Halvost.Rules;

/// <summary>Flowers given as a present roll the lines of their kind anew, but for those that are locked.</summary>
public static class TraitGifts
{
    public const int Free = 0, Locked = 1;

    public static readonly IReadOnlyList<PropsType> Kinds = [PropsType.FlowerUncommon, PropsType.FlowerEpic, PropsType.FlowerMythic];

    static Tables All => TableMgr.Tables;

    public static int LockedCount(TraitInfo info) => info.EntryInfo.Count(entry => entry.Status != Free);

    public static bool IsAllLocked(TraitInfo info) => info.EntryInfo.Count > 0 && LockedCount(info) == info.EntryInfo.Count;

    /// <summary>Flowers for the next gift; the more lines stay, the more. It brings as much experience.</summary>
    public static int Price(PropsType kind, TraitInfo info) => All.TbCommon.Data.TraitConsume[kind][LockedCount(info)];

    /// <summary>The level that an amount of a kind's experience has brought, and what of it counts for the next. Below 0 is what lies beyond the top level.</summary>
    public static (int Level, int Exp) LevelOf(BigInteger experience)
    {
        var (level, rest) = (1, (int)BigInteger.Min(experience, int.MaxValue));
        foreach (var row in All.TbTraitRoll.DataList)
        {
            if (rest < row.Exp) return (row.Id, rest);
            rest -= row.Exp;
            if (row.Exp == 0) level = row.Id;
        }
        return (level, -rest);
    }

    /// <summary>Lines that a level has opened.</summary>
    public static int Lines(int level) => All.TbCommon.Data.TraitEntryUnlock.Count(from => level >= from);

    /// <param name="before">The kind's level when the gift was chosen: its odds hold.</param>
    /// <param name="after">The level that the gift has brought: the lines that this opens are filled at once.</param>
    public static void Give(TraitInfo info, PropsType kind, int before, int after, Random random)
    {
        while (info.EntryInfo.Count < Lines(after)) info.EntryInfo.Add(new TraitEntry());
        var odds = All.TbTraitRoll.Get(before).RarityRate[kind];
        foreach (var entry in info.EntryInfo)
            if (entry.Status == Free) Roll(entry, odds, random);
    }

    /// <summary>What a sensible player locks after a gift: two lines at most that make him strong, and are good for their level.</summary>
    public static void Keep(TraitInfo info, PropsType kind, int level)
    {
        const int most = 2;
        foreach (var entry in info.EntryInfo)
            if (LockedCount(info) < Math.Min(most, info.EntryInfo.Count - 1) && entry.QualifyIndex >= 2 + level / 3 + (kind - PropsType.FlowerUncommon) &&
                All.TbTraitEntry.Get(entry.Id).StatsType is StatsType.ATK or StatsType.HP or StatsType.CHD or StatsType.ASPD) entry.Status = Locked;
    }

    /// <summary>The grade first, then the line, then its value.</summary>
    static void Roll(TraitEntry entry, List<QualityPossibility> odds, Random random)
    {
        var (left, rows) = (random.Next(odds.Sum(part => part.Possibility)), All.TbTraitEntry.DataList);
        var grade = odds.First(part => (left -= part.Possibility) < 0).Quality;
        var row = rows[random.Next(rows.Count)];
        var at = row.QualityInterval.FindIndex(range => range.Quality == grade);
        var (least, most) = ((long)row.QualityInterval[at].ValueMin, (long)row.QualityInterval[at].ValueMax);
        (entry.Id, entry.QualifyIndex, entry.Num) = (row.Id, at, random.NextInt64(least, most + 1).ToString(CultureInfo.InvariantCulture));
    }
}

using System.Runtime.CompilerServices;
using Cfg.Trait;
using static Cfg.Quality;

namespace Halvost.Content.Tables;

/// <summary>Traits that flowers roll: what they can be, and how good at which level.</summary>
sealed class Traits : ITableSource
{
    // The windows have room for seven.
    static readonly Quality[] grades = [E, D, C, B, A, S, SS];

    /// <summary>Every roll of a kind brings experience for it.</summary>
    static readonly int[] steps = [50, 120, 250, 500, 1000, 2000, 4000, 8000, 16_000, 0];

    public void AddTo(TableRows rows)
    {
        // All ratios, of stats that are never 0.
        rows.Add(
            Entry(1, StatsType.ATK, 1000, "red"),
            Entry(2, StatsType.HP, 1000, "green"),
            Entry(3, StatsType.HPR, 400, "green"),
            Entry(4, StatsType.ASPD, 200, "blue"),
            Entry(5, StatsType.CHD, 200, "red"),
            Entry(6, StatsType.ExpBonus, 200, "gold"),
            Entry(7, StatsType.PickaxeBonus, 200, "gold"),
            Entry(8, StatsType.OreCubeBonus, 200, "gold"));
        rows.Add(steps.Select((exp, i) => new CfgTraitRoll
        {
            Id = i + 1,
            Exp = exp,
            RarityRate = new()
            {
                [PropsType.FlowerUncommon] = Odds(i),
                [PropsType.FlowerEpic] = Odds(i + 2),
                [PropsType.FlowerMythic] = Odds(i + 4),
            },
        }));
    }

    /// <summary>Each grade is about half as good again as the one before.</summary>
    static CfgTraitEntry Entry(int id, StatsType type, int first, string colour, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) => new(file, line)
    {
        Id = id,
        StatsType = type,
        IsRatio = true,
        QualityInterval = [.. grades.Select((grade, i) => new QualityInterval { Quality = grade, ValueMin = Value(first, i), ValueMax = Value(first, i + 1) })],
        BgPath = "kit/label-" + colour,
    };

    static BigInteger Value(int first, int grade) => (BigInteger)Math.Round(first * Math.Pow(1.55, grade) / 100) * 100;

    /// <summary>A hump that wanders from the first grade to the last; in ten-thousandths, which the window shows as whole percents.</summary>
    static List<QualityPossibility> Odds(int luck)
    {
        double[] weights = [.. grades.Select((_, i) => Math.Exp(-Math.Pow(i - luck * 0.38, 2) / (i > luck * 0.38 ? 2.2 : 5)))];
        int[] parts = [.. weights.Select(w => (int)Math.Round(w / weights.Sum() * 100) * 100)];
        parts[Array.IndexOf(parts, parts.Max())] += 10_000 - parts.Sum();
        return [.. grades.Select((grade, i) => new QualityPossibility { Quality = grade, Possibility = parts[i] })];
    }
}

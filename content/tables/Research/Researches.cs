using System.Runtime.CompilerServices;
using Cfg.ReSearch;

namespace Halvost.Content.Tables;

/// <summary>
/// The research tree, from a minute for the first step to a day for the last. The mine's ore pays for it, and part of it makes
/// the mine better. The window draws three to a row, each under what it needs.
/// </summary>
sealed class Researches : ITableSource
{
    public void AddTo(TableRows rows)
    {
        rows.Add(
            Node(1, depth: 0, StatsType.ATK, 200, isRatio: true, []),

            Node(2, depth: 1, StatsType.HP, 200, isRatio: true, [1]),
            Node(3, depth: 1, StatsType.PickaxeMax, 2, isRatio: false, [1]),
            Node(4, depth: 1, StatsType.CG, 300, isRatio: false, [1]),

            Node(5, depth: 2, StatsType.HPR, 500, isRatio: true, [2]),
            Node(6, depth: 2, StatsType.OreCubeBonus, 500, isRatio: false, [3]),
            Node(7, depth: 2, StatsType.ASPD, 100, isRatio: true, [4]),

            Node(8, depth: 3, StatsType.CHC, 100, isRatio: false, [5]),
            Node(9, depth: 3, StatsType.PickaxeBonus, 500, isRatio: false, [6]),
            Node(10, depth: 3, StatsType.ExpBonus, 200, isRatio: false, [7]),

            Node(11, depth: 4, StatsType.ADNorm, 300, isRatio: false, [8]),
            Node(12, depth: 4, StatsType.FD, 100, isRatio: false, [9, 10]),

            Node(13, depth: 5, StatsType.CHD, 1000, isRatio: false, [11]),
            Node(14, depth: 5, StatsType.SkillTime, 150, isRatio: false, [12]),
            Node(15, depth: 5, StatsType.ATKPet, 400, isRatio: false, [12]),

            Node(16, depth: 6, StatsType.ADBoss, 1000, isRatio: false, [13, 14]),
            Node(17, depth: 6, StatsType.SD, 800, isRatio: false, [15]),

            Node(18, depth: 7, StatsType.ATK, 3000, isRatio: true, [16, 17]));
    }

    /// <param name="step">What every level adds.</param>
    static CfgReSearch Node(int id, int depth, StatsType type, int step, bool isRatio, List<int> after, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
        var art = Stats.Icon(type);
        return new(file, line)
        {
            Id = id,
            Type = type,
            IsRatio = isRatio,
            Condition = after,
            // Their last levels cost ore of some days, wherever they stand.
            MaxLevel = 35 - depth / 2 * 5,
            ResourceCost = new() { BaseM = (long)(20 * Math.Pow(1.75, depth)), DeltaM = 1.2f, GradeM = 1 },
            TimeCost = new() { BaseM = (long)(60 * Math.Pow(2.2, depth)), DeltaM = 1.2f, GradeM = 1 },
            Improvement = new() { Base = step, Delta = step },
            TitleId = TextIds.StatsName(type),
            DesId = TextIds.StatsMore(type),
            IconPath = art,
            IconGrayPath = art + "@gray",
        };
    }
}

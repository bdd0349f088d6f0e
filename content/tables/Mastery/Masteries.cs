using System.Runtime.CompilerServices;
using Cfg.Mastery;

namespace Halvost.Content.Tables;

/// <summary>
/// The two mastery trees. Every hero level brings a point for the common one, every star one for the other; both end in a
/// node without an end, so no point is ever lost.
/// </summary>
sealed class Masteries : ITableSource
{
    const int Endless = 999;

    /// <param name="Value">For every level; in whole percents, as the window shows nothing less.</param>
    readonly record struct Node(StatsType Type, int Value, bool IsRatio = false);

    public void AddTo(TableRows rows)
    {
        var isPromotion = false;
        Row(1, levels: 5, cost: 1, [Ratio(StatsType.ATK, 200)]);
        Row(2, levels: 5, cost: 1, [Ratio(StatsType.HP, 200), Ratio(StatsType.HPR, 500)]);
        Row(3, levels: 5, cost: 1, [Plain(StatsType.CHC, 100), Ratio(StatsType.ASPD, 100), Plain(StatsType.CG, 300)]);
        Row(4, levels: 5, cost: 2, [Plain(StatsType.ADNorm, 200), Plain(StatsType.ATKPet, 300)]);
        Row(5, levels: 5, cost: 2, [Plain(StatsType.CHD, 400), Plain(StatsType.EVA, 100), Plain(StatsType.SkillTime, 100)]);
        Row(6, levels: 5, cost: 3, [Plain(StatsType.ADBoss, 300), Plain(StatsType.DR, 100)]);
        // One way only: the hero's own blows, his skills, or his pets. The other tree has no such row.
        Row(7, levels: 10, cost: 3, [Plain(StatsType.BasicATK, 500), Plain(StatsType.SD, 500), Plain(StatsType.ATKPet, 800)], isChoice: true);
        Row(8, levels: Endless, cost: 3, [Plain(StatsType.FD, 100)]);

        isPromotion = true;
        Row(1, levels: 3, cost: 1, [Ratio(StatsType.ATK, 500)]);
        Row(2, levels: 3, cost: 1, [Ratio(StatsType.HP, 500), Plain(StatsType.CHD, 1000)]);
        Row(3, levels: 3, cost: 1, [Plain(StatsType.DS, 300), Plain(StatsType.TS, 300), Plain(StatsType.SkillTime, 300)]);
        // Ten thousand are a second.
        Row(4, levels: 3, cost: 1, [Plain(StatsType.BattleTimeLimit, 10_000), Plain(StatsType.HPRA, 1000)]);
        Row(5, levels: 3, cost: 2, [Plain(StatsType.DRBoss, 300), Plain(StatsType.FD, 300), Plain(StatsType.ArmorPower, 1000)]);
        Row(6, levels: Endless, cost: 2, [Plain(StatsType.FD, 200)]);

        void Row(int row, int levels, int cost, Node[] nodes, bool isChoice = false, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
        {
            var above = rows.Of(CfgMastery.TableFile).Cast<CfgMastery>().Where(n => n.IsPromotion == isPromotion && n.Row == row - 1).ToList();
            for (var i = 0; i < nodes.Length; i++)
            {
                var node = new CfgMastery(file, line)
                {
                    Id = (isPromotion ? 200 : 100) + row * 10 + i + 1,
                    IsPromotion = isPromotion,
                    IsSingleRow = isChoice,
                    Row = row,
                    RowNodeCount = nodes.Length,
                    Index = i + 1,
                    UnlockByAnyFront = true,
                    IsRatio = nodes[i].IsRatio,
                    StatsValue = new() { Type = nodes[i].Type, Value = nodes[i].Value },
                    MaxLevel = levels,
                    Cost = cost,
                    Name = TextIds.StatsName(nodes[i].Type),
                    Desc = TextIds.StatsDesc(nodes[i].Type),
                };
                // Lines go to the nearest of the row above; a lone node is near to all.
                var reach = above.Count == 1 || nodes.Length == 1 ? 160 : 80;
                rows.Add(node with { FrontIds = [.. above.Where(n => Math.Abs(n.GetPosX() - node.GetPosX()) <= reach).Select(n => n.Id)] });
            }
        }
    }

    static Node Ratio(StatsType type, int value) => new(type, value, IsRatio: true);

    /// <summary>For stats that are ratios themselves.</summary>
    static Node Plain(StatsType type, int value) => new(type, value);
}

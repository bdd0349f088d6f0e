using Cfg.Mastery;

namespace Halvost.Rules;

/// <summary>Which node of the mastery trees may have a level.</summary>
public static class MasteryTree
{
    static Cfg.Mastery.TbMastery Nodes => TableMgr.Tables.TbMastery;

    static int Level(IDictionary<int, int> levels, int id) => levels.TryGetValue(id, out var level) ? level : 0;

    static bool IsFull(IDictionary<int, int> levels, int id) => Level(levels, id) >= Nodes.GetOrDefault(id)?.MaxLevel;

    /// <summary>What a level of that tree is paid with.</summary>
    public static PropsType PointsOf(bool isPromotion) => isPromotion ? PropsType.PP : PropsType.CP;

    /// <summary>Points that lie in a tree.</summary>
    public static long Spent(IDictionary<int, int> levels, bool isPromotion) =>
        Nodes.DataList.Sum(node => node.IsPromotion == isPromotion ? (long)Level(levels, node.Id) * node.Cost : 0);

    /// <summary>Opens with the nodes in front of it at their highest level: all of them, or any.</summary>
    public static bool IsOpen(CfgMastery node, IDictionary<int, int> levels) =>
        node.FrontIds.Count == 0 || (node.UnlockByAnyFront ? node.FrontIds.Exists(id => IsFull(levels, id)) : node.FrontIds.TrueForAll(id => IsFull(levels, id)));

    /// <summary>Another node of the same row that has a level; 0 for none.</summary>
    public static int OtherInRow(CfgMastery node, IDictionary<int, int> levels)
    {
        foreach (var (id, level) in levels)
            if (id != node.Id && level >= 1 && Nodes.GetOrDefault(id) is { } other && other.Row == node.Row && other.IsPromotion == node.IsPromotion) return id;
        return 0;
    }

    /// <summary>Whether another node has taken a row that lets only one rise.</summary>
    public static bool IsRowTaken(CfgMastery node, IDictionary<int, int> levels) => node.IsSingleRow && OtherInRow(node, levels) != 0;

    /// <summary>The node that must be raised next for a closed one to open; 0 for none. Of a row that lets only one rise, the chosen one.</summary>
    public static int WaitsFor(CfgMastery node, IDictionary<int, int> levels)
    {
        var front = node.FrontIds.ConvertAll(Nodes.Get);
        return (front.Find(f => !IsFull(levels, f.Id) && !IsRowTaken(f, levels)) ?? front.Find(f => !IsFull(levels, f.Id))) is not { } next ? 0
            : IsRowTaken(next, levels) ? OtherInRow(next, levels) : next.Id;
    }

    /// <summary>Whether the node can take a level, its price aside.</summary>
    public static bool CanRise(CfgMastery node, IDictionary<int, int> levels) =>
        !IsFull(levels, node.Id) && IsOpen(node, levels) && !IsRowTaken(node, levels);
}

using Cfg.ReSearch;

namespace Halvost.Rules;

public static class ResearchTree
{
    /// <summary>With this level of a node opens what comes after it; the further ones are for the months when all are open.</summary>
    const int First = 15;

    public static bool LeadsOn(CfgReSearch node, int level) => level >= FirstGoal(node);

    /// <summary>The level that a node is raised to next.</summary>
    public static int Goal(CfgReSearch node, int level) => LeadsOn(node, level) ? node.MaxLevel : FirstGoal(node);

    static int FirstGoal(CfgReSearch node) => Math.Min(node.MaxLevel, First);

    /// <summary>The rows in which the tree stands: the first node, then each time what leads on from the row before.</summary>
    public static List<List<CfgReSearch>> Layers(IReadOnlyList<CfgReSearch> nodes)
    {
        var layers = new List<List<CfgReSearch>>();
        var seen = new HashSet<int>();
        for (var layer = nodes.Take(1).ToList(); layer.Count > 0; layer = [.. nodes.Where(node => !seen.Contains(node.Id) && node.Condition.Exists(seen.Contains))])
        {
            layers.Add(layer);
            foreach (var node in layer) seen.Add(node.Id);
        }
        return layers;
    }
}

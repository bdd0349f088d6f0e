using Cfg.ReSearch;

namespace Halvost.Rules;

public static class ResearchTree
{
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

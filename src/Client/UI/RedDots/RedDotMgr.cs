namespace Halvost.UI;

/// <summary>
/// The badges that tell where something can be done, as a tree of named nodes. Data sets badges on leaves; every node
/// above counts them, so the button that leads to a feature lights up with anything inside it. Windows show a node's
/// badge with <see cref="RedDots.BindRedDot"/>.
/// </summary>
public sealed partial class RedDotMgr : Singleton<RedDotMgr>
{
    const int Kinds = 4;

    readonly Dictionary<string, Entry> nodes = [];

    sealed class Entry(string name)
    {
        public readonly string Name = name;
        public Entry? Parent;
        public readonly List<Entry> Children = [];
        /// <summary>By <see cref="RedDotType"/>; above a leaf, the sum of the leaves below.</summary>
        public readonly int[] Counts = new int[Kinds];
        public readonly List<RedDotSceneView> Views = [];
    }

    public override void OnCreate(object? arg)
    {
        foreach (var (parent, children) in tree)
            foreach (var child in children) AddRedDotNode(parent, child);
    }

    public override void OnDestroy() => nodes.Clear();

    // ---- the tree ----

    public bool HasRedDotNode(string name) => nodes.ContainsKey(name);

    /// <summary>A parent that does not exist yet begins a tree of its own, until it is added under another.</summary>
    public void AddRedDotNode(string parentName, string nodeName)
    {
        if (nodeName.Length == 0) Log.Error("target is null");
        else if (parentName.Length == 0) Log.Error("parent is null");
        else if (nodes.GetValueOrDefault(nodeName) is { Parent: not null }) Log.Warn($"{nodeName} is already exist!");
        else
        {
            var (parent, node) = (GetOrAdd(parentName), GetOrAdd(nodeName));
            for (var above = parent; above is not null; above = above.Parent)
                if (above == node)
                {
                    Log.Error($"{nodeName} cannot lie under {parentName}, which lies under it");
                    return;
                }
            // Badges of a former leaf could never be taken away again.
            if (parent.Children.Count == 0)
                for (var type = 0; type < Kinds; type++) Change(parent, (RedDotType)type, -parent.Counts[type]);
            node.Parent = parent;
            parent.Children.Add(node);
            for (var type = 0; type < Kinds; type++) Change(parent, (RedDotType)type, node.Counts[type]);
        }
    }

    Entry GetOrAdd(string name)
    {
        if (!nodes.TryGetValue(name, out var node)) nodes.Add(name, node = new(name));
        return node;
    }

    // ---- badges ----

    /// <summary>True when the leaf did not have that badge.</summary>
    public bool ShowRedDotNode(string leafName, RedDotType type)
    {
        if (IsLogicAlreadyShow(leafName, type)) return false;
        if (FindLeaf(leafName, "can not show parent node : ") is not { } leaf) return false;
        Change(leaf, type, 1);
        return true;
    }

    /// <summary>True when the leaf had that badge.</summary>
    public bool HideRedDotNode(string leafName, RedDotType type)
    {
        if (!IsLogicAlreadyShow(leafName, type)) return false;
        if (FindLeaf(leafName, "can not hide parent node!") is not { } leaf) return false;
        Change(leaf, type, -1);
        return true;
    }

    /// <summary>Shows or hides, as is true now.</summary>
    public void SetRedDotNode(string leafName, bool isShown, RedDotType type = RedDotType.RedDot)
    {
        if (isShown) ShowRedDotNode(leafName, type);
        else HideRedDotNode(leafName, type);
    }

    /// <summary>Takes every kind of badge from the leaf.</summary>
    public void ResetRedDotNode(string leafName)
    {
        for (var type = 0; type < Kinds; type++) HideRedDotNode(leafName, (RedDotType)type);
    }

    public bool IsLogicAlreadyShow(string name, RedDotType type) => nodes.TryGetValue(name, out var node) && node.Counts[(int)type] > 0;

    /// <summary>Leaves that have a badge, and which.</summary>
    public IEnumerable<(string Leaf, RedDotType Type)> Lit =>
        from node in nodes.Values
        where node.Children.Count == 0
        from type in Enum.GetValues<RedDotType>()
        where node.Counts[(int)type] > 0
        select (node.Name, type);

    Entry? FindLeaf(string name, string complaint)
    {
        if (!nodes.TryGetValue(name, out var node)) Log.Error($"redDot logic node {name} is not exist!");
        else if (node.Children.Count > 0) Log.Error(complaint + name);
        else return node;
        return null;
    }

    static void Change(Entry node, RedDotType type, int delta)
    {
        if (delta == 0) return;
        for (var at = node; at is not null; at = at.Parent)
        {
            at.Counts[(int)type] += delta;
            for (var i = at.Views.Count - 1; i >= 0; i--)
            {
                if (!at.Views[i].IsDestroyed)
                {
                    at.Views[i].Refresh(at.Counts);
                    continue;
                }
                Log.Error($"{nameof(RedDotSceneView)} {at.Name} Is Null!");
                at.Views.RemoveAt(i);
            }
        }
    }

    // ---- who shows them ----

    /// <summary>Lets the badge object show the node from now on. True when it did not already.</summary>
    public bool AddRedDotNodeView(string nodeName, Node badge)
    {
        if (!nodes.TryGetValue(nodeName, out var node))
        {
            Log.Error($"redDot Node never added :{nodeName}");
            return false;
        }
        var view = badge.GetOrAdd<RedDotSceneView>();
        var isNew = !node.Views.Contains(view);
        if (isNew) node.Views.Add(view);
        view.Refresh(node.Counts);
        return isNew;
    }

    /// <summary>Lets the badge go out, or every badge of the node.</summary>
    public void RemoveRedDotView(string nodeName, Node? badge = null)
    {
        if (!nodes.TryGetValue(nodeName, out var node)) return;
        for (var i = node.Views.Count - 1; i >= 0; i--)
        {
            var view = node.Views[i];
            if (badge is not null && view.Node != badge) continue;
            view.HideAll();
            node.Views.RemoveAt(i);
        }
    }

    // ---- names of nodes that come with the data ----

    public static string GetPropsRedDotName(CfgProps row) => Name($"{row.Type}_{row.Id}");

    /// <summary>Two have older names, and the dream has a second badge beside it.</summary>
    public static string GetStageRedDotName(StageType type) => type switch
    {
        StageType.Coin => StageGold,
        StageType.Trait => StageTraitKey,
        _ => Name($"Stage{type}"),
    };

    public static string GetTopRankingTaskPanelRedDotName(RankActivity type) => Name($"TopRankingTask_{type}");
    public static string GetTopRankingTaskRedDotName(RankActivity type, long score) => Name($"TopRankingTask_{type}_Task_{score}");
    public static string GetTopRankingRoundTaskRedDotName(RankActivity type, int round) => Name($"TopRankingTask_{type}_Round_{round}");

    static string Name(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);
}

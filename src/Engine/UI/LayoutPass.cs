namespace Halvost.Engine;

/// <summary>Has a turn in the layout of a frame after it asked for one.</summary>
interface ILayoutTask
{
    void RunLayout();
}

/// <summary>Sizes and places what changed in this frame, after all motion and before drawing.</summary>
static class LayoutPass
{
    /// <summary>Sizes that depend on each other in a circle stop here.</summary>
    const int MaxRounds = 10;

    static List<Node> nodes = [], running = [];
    static List<ILayoutTask> tasks = [], runningTasks = [];
    static readonly Comparison<Node> highestFirst = (a, b) => Depth(a).CompareTo(Depth(b));

    public static void Queue(Node node)
    {
        if (node.LayoutQueued) return;
        node.LayoutQueued = true;
        nodes.Add(node);
    }

    /// <summary>The caller sees to it that it stands in the queue once.</summary>
    public static void Queue(ILayoutTask task) => tasks.Add(task);

    public static void Run()
    {
        // A canvas takes its size from the screen: what lies on it is laid out for the picture that comes now.
        SceneView.FollowCameras();
        for (var round = 0; round < MaxRounds; round++)
        {
            Resizes.Run();
            if (nodes.Count == 0 && tasks.Count == 0) return;
            if (nodes.Count > 0) RunNodes();
            if (tasks.Count > 0) RunTasks();
        }
    }

    static void RunNodes()
    {
        (nodes, running) = (running, nodes);
        if (running.Count > 1) running.Sort(highestFirst);
        for (var i = 0; i < running.Count; i++)
        {
            var node = running[i];
            // A layout further up may have done it meanwhile.
            if (!node.LayoutQueued) continue;
            node.LayoutQueued = false;
            if (node.IsDestroyed || !node.IsActive) continue;
            try { Layout.Run(node); }
            catch (Exception e) { Log.Exception(e, node.Path); }
        }
        running.Clear();
    }

    static void RunTasks()
    {
        (tasks, runningTasks) = (runningTasks, tasks);
        for (var i = 0; i < runningTasks.Count; i++)
        {
            try { runningTasks[i].RunLayout(); }
            catch (Exception e) { Log.Exception(e, (runningTasks[i] as Component)?.Node.Path); }
        }
        runningTasks.Clear();
    }

    static int Depth(Node node)
    {
        var depth = 0;
        for (var at = node.Parent; at is not null; at = at.Parent) depth++;
        return depth;
    }

    public static void Reset()
    {
        nodes.Clear();
        tasks.Clear();
    }
}

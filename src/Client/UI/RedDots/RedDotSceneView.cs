namespace Halvost.UI;

/// <summary>Shows one badge for all that a node of the red-dot tree has: the most urgent.</summary>
public sealed class RedDotSceneView : Component
{
    RedPointComps? redPointComps;

    /// <summary>An arrow in place of the dot.</summary>
    public bool UseArrowRedDot { get; set; }

    /// <param name="counts">By <see cref="RedDotType"/>.</param>
    internal void Refresh(int[] counts)
    {
        redPointComps ??= Bind<RedPointComps>(Node);
        var type = Array.FindIndex(counts, static n => n > 0);
        if (type < 0) redPointComps.Hide();
        else redPointComps.Show((RedDotType)type, UseArrowRedDot);
    }

    internal void HideAll()
    {
        if (!IsDestroyed) redPointComps?.Hide();
    }

    static T Bind<T>(Node node) where T : class, IHolder<T> => T.Bind(node);

    // A copy binds its own children.
    protected override void OnCreate() => redPointComps = null;
}

public static class RedDots
{
    /// <summary>
    /// Shows the node's badge until the window closes: <c>this.BindRedDot(RedDotMgr.Shop, Comps.mRedPointCompsShop)</c>
    /// in its refresh operation.
    /// </summary>
    public static void BindRedDot(this UIWindow window, string nodeName, RedPointComps badge, bool useArrow = false)
    {
        if (!RedDotMgr.Exists)
        {
            badge.Hide();
            return;
        }
        badge.Root.GetOrAdd<RedDotSceneView>().UseArrowRedDot = useArrow;
        if (RedDotMgr.Inst.AddRedDotNodeView(nodeName, badge.Root))
            window.AtClose(() =>
            {
                if (RedDotMgr.Exists) RedDotMgr.Inst.RemoveRedDotView(nodeName, badge.Root);
            });
    }
}

namespace Halvost.Game;

// Rewards as windows and flights.
public static partial class DeltaPropsExt
{
    /// <summary>From so many things on, the reward window is the one with the chest.</summary>
    const int ChestCount = 19;

    const int MostIcons = 12;

    /// <summary>Shows the rewards at once; nothing opens for none.</summary>
    public static void HandlerUICommGet(this IReadOnlyCollection<DeltaProps> list)
    {
        if (list.Drop2List() is { Count: > 0 } rewards) UniWindowHelper.OpenWindowAsync(WindowFor(rewards));
    }

    /// <summary>Shows the rewards when the popup queue comes to them.</summary>
    public static void HandlerPushUICommGet(this IReadOnlyCollection<DeltaProps> list)
    {
        if (list.Drop2List() is { Count: > 0 } rewards) WindowPopupMgr.Inst.PushWindow(WindowFor(rewards));
    }

    /// <summary>With the stage that gave them, and a title.</summary>
    public static void HandlerPushUICommGet(this IReadOnlyCollection<DeltaProps> list, int stagId, string title)
    {
        if (list.Drop2List() is { Count: > 0 } rewards) WindowPopupMgr.Inst.PushWindow(new UICommGet.Args(rewards, stagId, title));
    }

    /// <summary>A ranking that gave nothing still tells the rank. The counts rise only when the prize is shown, however long it waits.</summary>
    public static void HandlerPushUICommRankSettle(this IReadOnlyCollection<DeltaProps> list, int rankNum, string title) =>
        WindowPopupMgr.Inst.PushOffer(new UICommRankSettle.Args(list.Drop2List(), rankNum, title), Greeting.Prize);

    static WindowArgs WindowFor(List<(CfgProps, BigInteger)> rewards) =>
        rewards.Count < ChestCount ? new UICommGet.Args(rewards) : new UIPropChest.Args(rewards);

    /// <summary>Lets every item fly from the node to its counter.</summary>
    public static void Handler(this IReadOnlyCollection<DeltaProps> list, Node? from)
    {
        foreach (var (props, num) in list.Drop2List()) props.Handler(num, from);
    }

    public static void Handler(this DeltaProps deltaProps, Node? from) => new[] { deltaProps }.Handler(from);

    /// <summary>A new leader is shown by itself; everything else flies, if there is a place to fly from.</summary>
    public static void Handler(this CfgProps cfgProps, BigInteger amount, Node? from)
    {
        if (cfgProps.Type == PropsType.Leader)
        {
            UniWindowHelper.OpenWindowAsync(new UILeaderNewObtain.Args(cfgProps.Index));
            return;
        }
        if (from is not { IsDestroyed: false } || Camera.Main is not { } camera) return;
        FloatItemEvent.SendEventMessage(cfgProps.Type, cfgProps.Index, camera.WorldToScreen(from.WorldPosition), (int)BigInteger.Min(amount, MostIcons), amount, topShow: true);
    }
}

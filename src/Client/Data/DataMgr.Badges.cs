namespace Halvost.Game;

// Which badges are lit follows from the records. Whoever changes what the server doesn't know asks for its badge; it is
// worked out once, in the next update.
public sealed partial class DataMgr
{
    readonly Dictionary<Action, Deferred> badges = [];
    readonly Dictionary<PropsType, List<Deferred>> badgesOfItem = [];

    /// <summary>
    /// A method without parameters that works out a badge. It runs after each login, with each new day or system, after whatever
    /// the server has said, and when the count of one of these items has changed.
    /// </summary>
    [AttributeUsage(AttributeTargets.Method)]
    sealed class BadgeAttribute(params PropsType[] items) : Attribute
    {
        public PropsType[] Items => items;
    }

    void AddBadge(Action check, PropsType[] items)
    {
        var badge = badges[check] = new(() =>
        {
            if (RedDotMgr.Exists) check();
        });
        foreach (var item in items)
        {
            if (!badgesOfItem.TryGetValue(item, out var list)) badgesOfItem[item] = list = [];
            list.Add(badge);
        }
    }

    /// <summary>For whoever changes what the badge shows: <c>Badge(CheckMailBadge).Ask()</c>.</summary>
    Deferred Badge(Action check) => badges.GetValueOrDefault(check) ?? throw new InvalidOperationException($"DataMgr.{check.Method.Name} is not marked [Badge]");

    /// <summary>After a login.</summary>
    void InitBadges()
    {
        Hear<PropsNumUpdateEvent>(OnBadgeItem);
        Hear<SystemUnLockChange>(OnBadgeSystem);
        RefreshAllRedDots();
    }

    /// <summary>Everything may be different. All of them together take less than a tenth of a millisecond.</summary>
    public void RefreshAllRedDots()
    {
        foreach (var badge in badges.Values) badge.Ask();
    }

    void OnBadgeItem(PropsNumUpdateEvent e)
    {
        if (DungeonVisit.IsKey(e.Cfg.Type)) RefreshStageRedDots();
        if (!badgesOfItem.TryGetValue(e.Cfg.Type, out var list)) return;
        foreach (var badge in list) badge.Ask();
    }

    void OnBadgeSystem(SystemUnLockChange e) => RefreshAllRedDots();

    // ---- for the checks ----

    static bool IsOpen(SystemUnLockType system) => !SystemUnLockMgr.Inst.CheckSystemIsLocked(system);

    static void Show(string node, bool isShown, RedDotType type = RedDotType.RedDot) => RedDotMgr.Inst.SetRedDotNode(node, isShown, type);

    /// <summary>Shows the one kind, or none at all.</summary>
    static void ShowOnly(string node, RedDotType? type)
    {
        RedDotMgr.Inst.ResetRedDotNode(node);
        if (type is { } kind) RedDotMgr.Inst.ShowRedDotNode(node, kind);
    }

    /// <summary>The name of a node that comes with the data.</summary>
    static string Node(string parent, string name)
    {
        if (!RedDotMgr.Inst.HasRedDotNode(name)) RedDotMgr.Inst.AddRedDotNode(parent, name);
        return name;
    }
}

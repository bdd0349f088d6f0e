namespace Halvost.Tests.Home;

/// <summary>
/// What was won is the player's at once, but the counts rise only when he sees it come. One that has risen sooner gives
/// itself away: it falls when the reward is shown or flies, though nothing was spent.
/// </summary>
sealed class PurseWatch : IDisposable
{
    readonly EventGroup events = new();
    readonly Dictionary<int, BigInteger> seen = [], ahead = [];
    readonly HashSet<int> changed = [], spent = [];
    object? login;

    public PurseWatch()
    {
        events.AddListener<UIResNumUpdateEvent>(e =>
        {
            changed.Add(e.Id);
            // A chest may cost in the same moment what an enemy has left.
            var now = DataMgr.Inst.GetPrePropsDelta(e.Id, PrePropsDeltaType.MainLine);
            if (now != ahead.GetValueOrDefault(e.Id)) spent.Add(e.Id);
            ahead[e.Id] = now;
        });
        events.AddListener<PropsNumUpdateEvent>(e =>
        {
            if (e.DeltaNum.Sign < 0) spent.Add(e.Cfg.Id);
        });
    }

    /// <summary>After each step. What has fallen by itself; null for nothing.</summary>
    public string? Look()
    {
        if (changed.Count == 0) return null;
        string? fallen = null;
        if (login != DataMgr.Inst.Data) seen.Clear();
        login = DataMgr.Inst.Data;
        foreach (var id in changed)
        {
            var (now, type) = (DataMgr.Inst.GetUIPropsNum(id), TableMgr.Tables.TbProps.Get(id).Type);
            // Tools are used and found in one answer, and the hero's page waits for its lines before it looks at his heart.
            var isOther = MineBoard.IsTool(type) || type is >= PropsType.FlowerUncommonExp and <= PropsType.FlowerMythicExp;
            if (seen.TryGetValue(id, out var was) && now < was && !spent.Contains(id) && !isOther)
                fallen = $"{type} fell from {was} to {now} under {string.Join(", ", WindowManager.Stack.Where(window => window.IsOpen).Select(window => window.WindowName))}";
            seen[id] = now;
        }
        changed.Clear();
        spent.Clear();
        return fallen;
    }

    public void Dispose() => events.Clear();
}

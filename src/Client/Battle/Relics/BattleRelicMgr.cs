namespace Halvost.Battle;

/// <summary>The relics of a battle: those that the player uses, and those that families of skills and pets lend.</summary>
public sealed partial class BattleRelicMgr : IBattleRelicHelper
{
    /// <summary>The relics of one side.</summary>
    public sealed class BattleRelicMgrData
    {
        /// <summary>By class.</summary>
        public Relic?[] UsingRelics { get; } = new Relic?[Game.Account.RelicData.Classes];

        /// <summary>In the order in which they came.</summary>
        public List<(int Key, Relic Relic)> ExtraRelics { get; } = [];
    }

    static readonly Dictionary<RelicType, Type> kinds = RelicAttribute.Find(typeof(Relic));

    readonly BattleRelicMgrData?[] relicDatas = new BattleRelicMgrData?[2];
    readonly EventGroup eventGroup = new();

    /// <summary>Never begins anew: a key that is still held somewhere must not mean another relic.</summary>
    int extraRelicIndex;

    public BattleRelicMgr(BattleServiceMgr serviceMgr, params ReadOnlySpan<BattleCamp> camps)
    {
        ServiceMgr = serviceMgr;
        foreach (var camp in camps) relicDatas[(int)camp] = new();
        // Other battles are fought with what families lend.
        if (serviceMgr.GetService<IBattleDataHelper>().BattleType == BattleType.MainLine) eventGroup.AddListener<ChangeUsingRelicEvent>(OnRelicChange);
    }

    internal static void ExpectAll() => RelicAttribute.ExpectAll(kinds, nameof(Relic));

    public BattleServiceMgr ServiceMgr { get; }

    /// <summary>Null for a side without relics.</summary>
    public BattleRelicMgrData? GetRelicData(BattleCamp camp) => relicDatas[(int)camp];

    // ---- those in use ----

    public void InitUsingRelics(Unit owner, IReadOnlyList<int> usingRelicIds)
    {
        for (var i = 0; i < usingRelicIds.Count; i++)
            if (usingRelicIds[i] != 0) SetRelic(owner, i, usingRelicIds[i], DataMgr.Inst.GetRelicLevel(usingRelicIds[i]));
    }

    void OnRelicChange(ChangeUsingRelicEvent e)
    {
        if (ServiceMgr.GetService<IBattleDataHelper>().GetBattleData() is BattleData data) data.UsingRelics[e.Index] = e.Id;
        if (ServiceMgr.GetService<IBattleUnitHelper>().GetLeader(BattleCamp.Player) is { } leader) SetRelic(leader, e.Index, e.Id, DataMgr.Inst.GetRelicLevel(e.Id));
    }

    /// <param name="id">0 empties the place.</param>
    public void SetRelic(Unit owner, int index, int id, int level)
    {
        if (GetRelicData(owner.Camp) is not { } data) return;
        data.UsingRelics[index]?.Disable();
        data.UsingRelics[index] = null;
        if (id != 0) data.UsingRelics[index] = CreateRelic(owner, id, level);
    }

    Relic CreateRelic(Unit owner, int id, int level)
    {
        var cfg = TableMgr.Tables.TbRelic.Get(id);
        var relic = (Relic)Activator.CreateInstance(kinds[cfg.Type])!;
        relic.Enable(ServiceMgr, owner, cfg, level);
        return relic;
    }

    // ---- those that are lent ----

    public int AddExtraRelic(Unit owner, int id)
    {
        GetRelicData(owner.Camp)?.ExtraRelics.Add((extraRelicIndex, CreateRelic(owner, id, 1)));
        return extraRelicIndex++;
    }

    public void RemoveExtraRelic(BattleCamp camp, int key)
    {
        if (GetRelicData(camp) is not { ExtraRelics: var relics } || relics.FindIndex(extra => extra.Key == key) is not (>= 0 and var at)) return;
        var relic = relics[at].Relic;
        relics.RemoveAt(at);
        relic.Disable();
    }

    // ---- ticks ----

    public void Update(double deltaTime)
    {
        UpdateCampRelic(BattleCamp.Player, deltaTime);
        UpdateCampRelic(BattleCamp.Enemy, deltaTime);
    }

    void UpdateCampRelic(BattleCamp camp, double deltaTime)
    {
        if (GetRelicData(camp) is not { } data) return;
        foreach (var relic in data.UsingRelics) relic?.Update(deltaTime);
        for (var i = 0; i < data.ExtraRelics.Count; i++) data.ExtraRelics[i].Relic.Update(deltaTime);
    }

    public void UpdateView(double deltaTime) { }

    public void Clear()
    {
        ClearCampRelic(BattleCamp.Player);
        ClearCampRelic(BattleCamp.Enemy);
    }

    void ClearCampRelic(BattleCamp camp)
    {
        if (GetRelicData(camp) is not { } data) return;
        foreach (var relic in data.UsingRelics) relic?.Disable();
        Array.Clear(data.UsingRelics);
        foreach (var (_, relic) in data.ExtraRelics) relic.Disable();
        data.ExtraRelics.Clear();
    }

    public void Dispose()
    {
        Clear();
        eventGroup.Clear();
    }
}

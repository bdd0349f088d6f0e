namespace Halvost.Battle;

/// <summary>Pets of one family in use together strengthen their leader.</summary>
public sealed class PetStrategies(BattleServiceMgr serviceMgr)
{
    readonly int[] petIds = new int[5];
    readonly Dictionary<PetTag, int> petStrategies = [];
    readonly List<int> petStrategyRelicIndexes = [];
    Unit? leader;

    public void Refresh(Unit? target, IReadOnlyList<Pet?> pets)
    {
        Clear();
        if (target is null) return;
        leader = target;
        for (var i = 0; i < petIds.Length; i++) petIds[i] = pets[i]?.CfgId ?? 0;
        foreach (var (tag, count) in DataMgr.Inst.GetPetsStrategy(petIds)) petStrategies[tag] = count;
        foreach (var (tag, count) in petStrategies)
        {
            Apply(target, tag, count, 1);
            var relics = TableMgr.Tables.TbPetStrategy.Get(tag).Relic;
            for (var i = 0; i < relics.Count && i < count; i++)
                if (relics[i] != 0 && serviceMgr.FindService<IBattleRelicHelper>() is { } service) petStrategyRelicIndexes.Add(service.AddExtraRelic(target, relics[i]));
        }
    }

    public void Clear()
    {
        if (leader is null) return;
        foreach (var (tag, count) in petStrategies) Apply(leader, tag, count, -1);
        petStrategies.Clear();
        foreach (var key in petStrategyRelicIndexes) serviceMgr.FindService<IBattleRelicHelper>()?.RemoveExtraRelic(leader.Camp, key);
        petStrategyRelicIndexes.Clear();
        leader = null;
    }

    static void Apply(Unit unit, PetTag tag, int count, int sign)
    {
        var levels = TableMgr.Tables.TbPetStrategy.Get(tag).Effects;
        for (var i = 0; i < levels.Count && i < count; i++)
            foreach (var add in levels[i])
            {
                if (add.IsRatio) unit.ChangeStatsDeltaPercent(add.Type, sign * (long)add.Value);
                else unit.ChangeStatsDeltaValue(add.Type, sign * add.Value);
            }
    }
}

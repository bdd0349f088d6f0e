namespace Halvost.Battle;

/// <summary>The skills of one side.</summary>
public sealed class BattleSkillMgrData
{
    public const int Slots = 8, SkillSlots = 6, WeaponSlot = 6, ArmorSlot = 7;

    /// <summary>Six skills, the weapon's, the armour's.</summary>
    public Skill?[] UsingSkills { get; } = new Skill?[Slots];

    /// <summary>Those that run or cool down.</summary>
    public List<Skill> InvokeSkills { get; } = [];

    /// <summary>What the leader can by himself.</summary>
    public Skill? LeaderSkill { get; set; }

    /// <summary>The six skills are cast without being asked for.</summary>
    public bool AutoSkill { get; set; }

    readonly Dictionary<SkillStrategy, int> skillStrategies = [];
    readonly List<int> relicKeys = [];
    readonly int[] ids = new int[Slots];

    /// <summary>Skills of one family in use together strengthen the leader.</summary>
    public void RefreshStrategies(BattleServiceMgr services, BattleCamp camp, Unit? leader)
    {
        ClearStrategy(services, camp, leader);
        if (leader is null) return;
        for (var i = 0; i < Slots; i++) ids[i] = UsingSkills[i]?.Cfg.Id ?? 0;
        foreach (var (strategy, count) in DataMgr.Inst.GetSkillsStrategy(ids))
        {
            if (TableMgr.Tables.TbSkillStrategy.GetOrDefault(strategy) is not { } row) continue;
            skillStrategies[strategy] = count;
            Apply(leader, row, count, 1);
            for (var i = 0; i < row.Relic.Count && i < count; i++)
                if (row.Relic[i] != 0 && services.FindService<IBattleRelicHelper>() is { } relics) relicKeys.Add(relics.AddExtraRelic(leader, row.Relic[i]));
        }
    }

    public void ClearStrategy(BattleServiceMgr services, BattleCamp camp, Unit? leader)
    {
        if (leader is not null)
            foreach (var (strategy, count) in skillStrategies) Apply(leader, TableMgr.Tables.TbSkillStrategy.Get(strategy), count, -1);
        skillStrategies.Clear();
        foreach (var key in relicKeys) services.FindService<IBattleRelicHelper>()?.RemoveExtraRelic(camp, key);
        relicKeys.Clear();
    }

    static void Apply(Unit unit, Cfg.Strategy.CfgSkillStrategy row, int count, int sign)
    {
        for (var i = 0; i < row.Effects.Count && i < count; i++)
            foreach (var add in row.Effects[i])
            {
                if (add.IsRatio) unit.ChangeStatsDeltaPercent(add.Type, sign * (long)add.Value);
                else unit.ChangeStatsDeltaValue(add.Type, sign * add.Value);
            }
    }
}

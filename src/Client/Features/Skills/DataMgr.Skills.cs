namespace Halvost.Game;

public sealed partial class DataMgr
{
    readonly Dictionary<SkillStrategy, int> usingSkillStrategies = [];

    public Loadout Skills { get; } = new SkillLoadout();

    public int GetSkillLevel(int id) => Skills.LevelOf(id);
    public bool IsSkillOwned(int id) => Skills.IsOwned(id);
    public bool IsSkillUsing(int id) => Skills.IsUsing(id);
    public int GetSkillNum(int id) => Skills.CopiesOf(id);
    public (int Copies, int Need) GetSkillUpgradeInfo(int id) => Skills.NextLevel(id);
    public bool CheckSkillCanUpgrade(int id) => Skills.CanUpgrade(id);
    public bool HasSkillCanUpgrade() => Skills.CanUpgradeAny;
    public long GeSkillAtkEnhance(int id) => Skills.OwnedEffect(id);
    public (int Owned, int Total) GetSkillStrategyAllNum(SkillStrategy strategy) => Skills.PointsOf(TableMgr.Tables.TbSkillStrategy.Get(strategy));

    /// <param name="skillId">0 empties the slot.</param>
    public void SetUsingSkill(int slot, int skillId) => Skills.Use(slot, skillId);
    public void SetUsingSkill(IReadOnlyList<int> slots) => Skills.Use(slots);
    public void ApplySkills(IEnumerable<int> skills) => Skills.UseFirst(skills);
    public void ApplySkillStrategy(SkillStrategy strategy) => ApplySkills(TableMgr.Tables.TbSkillStrategy.Get(strategy).Skills);
    public Task UpgradeSkillLevel(int id) => Skills.Upgrade(id);
    public Task UpgradeAllSkillLevelToMax() => Skills.Upgrade(0);

    /// <summary>Points of each family. The map is filled anew by the next call.</summary>
    /// <param name="skills">Without it, the skills in use.</param>
    public IReadOnlyDictionary<SkillStrategy, int> GetSkillsStrategy(IEnumerable<int>? skills = null) =>
        StatsSources.SkillStrategyPoints(skills ?? Data.SkillData.UsingSkillIds, usingSkillStrategies);

    public int[] GetUsingSkillLevels(IReadOnlyCollection<int> ids) => [.. ids.Select(id => id == 0 ? 0 : GetSkillLevel(id))];

    public void InitSkill()
    {
        RefreshStats(StatsSystem.Skills, StatsSystem.SkillStrategy);
        RefreshSkillSiteCount();
        HearOwned();
    }

    [Stats<SkillStatsEnhanceUpdateEvent>(StatsSystem.Skills)]
    void FillSkillStats(StatsEffects sum) => StatsSources.Skills(sum, SkillService.Inst.SkillData);

    [Stats<SkillStatsEnhanceUpdateEvent>(StatsSystem.SkillStrategy)]
    void FillSkillStrategyStats(StatsEffects sum) => StatsSources.SkillStrategy(sum, Data.SkillData.UsingSkillIds);

    /// <summary>Opens the slots that the stages passed have earned; the server will say the same at the next login.</summary>
    public void RefreshSkillSiteCount()
    {
        var count = Unlocking.SlotCount(TableMgr.Tables.TbCommon.Data.SkillSiteUnlockStageIds, SystemUnLockType.Skill, PassedMainStage, OpenSystems);
        if (Data.SkillData.UnlockedSkillSiteCount >= count) return;
        SkillService.Inst.SkillData.SkillSiteCount = count;
        SkillSiteCountUpdateEvent.SendEventMessage();
        Log.Info("<color=yellow>解锁了技能位</color>");
    }

    /// <summary>Tells what opens a place of the skill row: six skills, the weapon, the armour.</summary>
    public void SendSkillUnlockTips(int index)
    {
        string tip;
        if (index is > 0 and < 6) tip = SystemUnLockMgr.GetStageTip(TableMgr.Tables.TbCommon.Data.SkillSiteUnlockStageIds[index]);
        else SystemUnLockMgr.Inst.CheckSystemIsLocked(index switch { 0 => SystemUnLockType.Skill, 6 => SystemUnLockType.Weapon, _ => SystemUnLockType.Armor }, out tip);
        ShowCommonTipsEvent.SendEventMessage(tip);
    }
}

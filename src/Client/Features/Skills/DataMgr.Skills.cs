using Cfg;
using Halvost.Rules;

namespace Halvost.Game;

public sealed partial class DataMgr
{
    readonly Dictionary<SkillStrategy, int> usingSkillStrategies = [];

    public int GetSkillLevel(int id) => Data.SkillData.SkillsLevel.TryGetValue(id, out var level) ? level : 1;
    public bool IsSkillOwned(int id) => Data.SkillData.SkillsLevel.ContainsKey(id);
    public bool IsSkillUsing(int id) => Data.SkillData.UsingSkillIds.Contains(id);
    public int GetSkillNum(int id) => (int)GetPropsNum(PropsType.Skill, id);

    /// <summary>Copies held, and those that the next level asks for; -1 at the top.</summary>
    public (int Copies, int Need) GetSkillUpgradeInfo(int id) =>
        (GetSkillNum(id), TableMgr.Tables.TbShardsUpgrade.GetByLevel(GetSkillLevel(id))?.SkillCost ?? -1);

    public bool CheckSkillCanUpgrade(int id) => GetSkillUpgradeInfo(id) is var (copies, need) && need >= 1 && copies >= need;
    public bool HasSkillCanUpgrade() => Data.SkillData.SkillsLevel.Keys.Any(CheckSkillCanUpgrade);

    /// <summary>What owning the skill adds to attack and hit points, in ten-thousandths.</summary>
    public long GeSkillAtkEnhance(int id) => TableMgr.Tables.TbSkill.Get(id).OwnedEffect.GetValue(GetSkillLevel(id));

    /// <summary>Points of each family. The map is filled anew by the next call.</summary>
    /// <param name="skills">Without it, the skills in use.</param>
    public IReadOnlyDictionary<SkillStrategy, int> GetSkillsStrategy(IEnumerable<int>? skills = null) =>
        StatsSources.SkillStrategyPoints(skills ?? Data.SkillData.UsingSkillIds, usingSkillStrategies);

    public (int Owned, int Total) GetSkillStrategyAllNum(SkillStrategy strategy)
    {
        var (owned, total) = (0, 0);
        foreach (var id in TableMgr.Tables.TbSkillStrategy.Get(strategy).Skills)
        {
            var points = TableMgr.Tables.TbSkill.Get(id).StrategyNum;
            total += points;
            if (IsSkillOwned(id)) owned += points;
        }
        return (owned, total);
    }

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

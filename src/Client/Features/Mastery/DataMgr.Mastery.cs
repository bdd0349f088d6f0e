namespace Halvost.Game;

public sealed partial class DataMgr
{
    public int GetMasteryLevel(int id) => Data.MasteryLevels.TryGetValue(id, out var level) ? level : 0;

    public bool IsMasteryMaxLevel(int id, int level = -1) => (level == -1 ? GetMasteryLevel(id) : level) >= TableMgr.Tables.TbMastery.Get(id).MaxLevel;

    public bool IsMasteryUnlocked(int id) => MasteryTree.IsOpen(TableMgr.Tables.TbMastery.Get(id), Data.MasteryLevels);

    /// <summary>Another node of the row that has a level; 0 for none.</summary>
    public int GetMasteryRowEnhancedId(int id) => MasteryTree.OtherInRow(TableMgr.Tables.TbMastery.Get(id), Data.MasteryLevels);

    /// <summary>Whether another node has taken a row that lets only one rise.</summary>
    public bool IsMasteryRowEnhanced(int id) => MasteryTree.IsRowTaken(TableMgr.Tables.TbMastery.Get(id), Data.MasteryLevels);

    /// <summary>What must be raised next for a closed node; 0 for none.</summary>
    public int GetMasteryFrontId(int id) => MasteryTree.WaitsFor(TableMgr.Tables.TbMastery.Get(id), Data.MasteryLevels);

    /// <summary>False when it was refused. A node at its highest level asks for nothing.</summary>
    public async Task<bool> MasteryUpgrade(int id, int addLevel)
    {
        if (IsMasteryMaxLevel(id) || !(await MasteryService.Inst.RequestMasteryUpgrade(id, addLevel)).Ok) return false;
        MasteryUpgradeEvent.SendEventMessage(id, GetMasteryLevel(id));
        return true;
    }

    /// <summary>Empties one tree, whose points come back.</summary>
    public async Task<bool> ResetAllMastery(bool isPromotion) => (await MasteryService.Inst.RequestResetMastery(isPromotion)).Ok;

    public void InitMastery() => RefreshMasteryStats();

    public void RefreshMasteryStats() => RefreshStats(StatsSystem.Mastery);

    [Stats<MasteryStatsUpdateEvent>(StatsSystem.Mastery)]
    void FillMasteryStats(StatsEffects sum) => StatsSources.Mastery(sum, MasteryService.Inst.MasteryData);

    public void RefreshMasteryRedDot() => Badge(CheckMasteryBadge).Ask();

    [Badge(PropsType.CP, PropsType.PP)]
    void CheckMasteryBadge()
    {
        Show(RedDotMgr.SlimeTabMasteryCommon, IsOpen(SystemUnLockType.MasteryCommon) && Any(false));
        Show(RedDotMgr.SlimeTabMasteryPromotion, IsOpen(SystemUnLockType.MasteryPromotion) && Any(true));
        bool Any(bool isPromotion)
        {
            var points = GetPropsNum(MasteryTree.PointsOf(isPromotion));
            return TableMgr.Tables.TbMastery.DataList.Exists(node => node.IsPromotion == isPromotion && points >= node.Cost && MasteryTree.CanRise(node, Data.MasteryLevels));
        }
    }
}

using Cfg;
using Halvost.Rules;
using Halvost.UI;

namespace Halvost.Game;

public sealed partial class DataMgr
{
    public int GetMasteryLevel(int id) => Data.MasteryLevels.TryGetValue(id, out var level) ? level : 0;

    public bool IsMasteryMaxLevel(int id, int level = -1) => (level == -1 ? GetMasteryLevel(id) : level) >= TableMgr.Tables.TbMastery.Get(id).MaxLevel;

    public bool IsMasteryUnlocked(int id) => MasteryTree.IsOpen(TableMgr.Tables.TbMastery.Get(id), Data.MasteryLevels);

    /// <summary>Another node of the row that has a level; 0 for none.</summary>
    public int GetMasteryRowEnhancedId(int id) => MasteryTree.OtherInRow(TableMgr.Tables.TbMastery.Get(id), Data.MasteryLevels);

    /// <summary>Whether another node has taken a row that lets only one rise.</summary>
    public bool IsMasteryRowEnhanced(int id) => TableMgr.Tables.TbMastery.Get(id).IsSingleRow && GetMasteryRowEnhancedId(id) != 0;

    public void InitMastery() => RefreshMasteryStats();

    public void RefreshMasteryStats() => RefreshStats(StatsSystem.Mastery);

    [Stats<MasteryStatsUpdateEvent>(StatsSystem.Mastery)]
    void FillMasteryStats(StatsEffects sum) => StatsSources.Mastery(sum, MasteryService.Inst.MasteryData);

    public void RefreshMasteryRedDot() => Badge(CheckMasteryBadge).Ask();

    [Badge(PropsType.CP, PropsType.PP)]
    void CheckMasteryBadge()
    {
        var (common, promotion) = (GetPropsNum(PropsType.CP), GetPropsNum(PropsType.PP));
        var isOpen = IsOpen(SystemUnLockType.MasteryCommon);
        Show(RedDotMgr.SlimeTabMasteryCommon, isOpen && Any(false));
        Show(RedDotMgr.SlimeTabMasteryPromotion, isOpen && Any(true));
        bool Any(bool isPromotion) => TableMgr.Tables.TbMastery.DataList.Exists(node =>
            node.IsPromotion == isPromotion && (isPromotion ? promotion : common) >= node.Cost && MasteryTree.CanRise(node, Data.MasteryLevels));
    }
}

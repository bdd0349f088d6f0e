using Cfg;
using Cfg.ReSearch;
using Halvost.Rules;

namespace Halvost.Game;

// Mastery, the illustrated book, research and traits.
public sealed partial class DataMgr
{
    public int GetMasteryLevel(int id) => Data.MasteryLevels.TryGetValue(id, out var level) ? level : 0;
    public bool IsMasteryMaxLevel(int id, int level = -1) => (level == -1 ? GetMasteryLevel(id) : level) >= TableMgr.Tables.TbMastery.Get(id).MaxLevel;
    public bool IsMasteryUnlocked(int id) => MasteryTree.IsOpen(TableMgr.Tables.TbMastery.Get(id), Data.MasteryLevels);

    /// <summary>Another node of the row that has a level; 0 for none.</summary>
    public int GetMasteryRowEnhancedId(int id) => MasteryTree.OtherInRow(TableMgr.Tables.TbMastery.Get(id), Data.MasteryLevels);

    /// <summary>Whether another node has taken a row that lets only one rise.</summary>
    public bool IsMasteryRowEnhanced(int id) => TableMgr.Tables.TbMastery.Get(id).IsSingleRow && GetMasteryRowEnhancedId(id) != 0;

    public int GetPictorialBookLevel(int id) => Data.PictorialBookLevels.TryGetValue(id, out var level) ? level : 0;
    public bool IsPictorialBookUnlocked(int id) => SystemUnLockMgr.Inst.CheckItemIsUnlocked(TableMgr.Tables.TbPictorialBook.Get(id).LockCfg);
    public int GetReSearchLevel(int id) => Data.ReSearchData.TryGetValue(id, out var level) ? level : 0;
    public bool IsReSearching() => Data.ReSearchIngId != 0;
    public bool ReSearchIsMaxLevel(int id) => GetReSearchLevel(id) >= TableMgr.Tables.TbReSearch.Get(id).MaxLevel;
    public bool ReSearchIsUnlock(CfgReSearch row) => StatsSources.IsResearchOpen(row, ReSearchService.Inst.Data);

    public long GetReSearchAdditionTime(long seconds) => ResearchTime.Shortened(seconds, IsBuyVipCard());

    /// <summary>Seconds left of the running research.</summary>
    public long GetReSearchCompleteTime() =>
        ResearchTime.Of(TableMgr.Tables.TbReSearch.Get(Data.ReSearchIngId), GetReSearchLevel(Data.ReSearchIngId) + 1, IsBuyVipCard()) + Data.ReSearchIngStarTime - TimeHelper.GetTimeStamp();

    public void InitMastery() => RefreshMasteryStats();

    public void RefreshMasteryStats()
    {
        StatsSources.Mastery(stats[StatsSystem.Mastery], MasteryService.Inst.MasteryData);
        MasteryStatsUpdateEvent.SendEventMessage();
    }

    public void InitPictorialBook() => RefPictorialBookAddition();

    public void RefPictorialBookAddition()
    {
        StatsSources.PictorialBook(stats[StatsSystem.PictorialBook], PictorialBookService.Inst.Data);
        BookStatsUpdateEvent.SendEventMessage();
    }

    public void InitReSearch()
    {
        RefReSearchAddition();
        ReSearchUpgradeEvent.SendEventMessage();
        Hear<SystemUnLockChange>(OnGrowthOpen);
    }

    /// <summary>After a research. The caller announces it.</summary>
    public void RefReSearchAddition() => StatsSources.Research(stats[StatsSystem.Research], ReSearchService.Inst.Data, OpenSystems);

    public void InitTrait() => CalTraitAddition();

    public void CalTraitAddition()
    {
        StatsSources.Trait(stats[StatsSystem.Trait], TraitService.Inst.Data, OpenSystems);
        TraitStatsUpdateEvent.SendEventMessage();
    }

    void OnGrowthOpen(SystemUnLockChange e)
    {
        if (e.SystemUnLockType == SystemUnLockType.Characteristic) CalTraitAddition();
        if (e.SystemUnLockType != SystemUnLockType.Research) return;
        RefReSearchAddition();
        ReSearchUpgradeEvent.SendEventMessage();
    }
}

using Cfg.ReSearch;

namespace Halvost.Game;

public sealed partial class DataMgr
{
    public int GetReSearchLevel(int id) => Data.ReSearchData.TryGetValue(id, out var level) ? level : 0;

    public bool IsReSearching() => Data.ReSearchIngId != 0;

    public bool ReSearchLeadsOn(int id) => ResearchTree.LeadsOn(TableMgr.Tables.TbReSearch.Get(id), GetReSearchLevel(id));
    public bool ReSearchIsMaxLevel(int id) => GetReSearchLevel(id) >= TableMgr.Tables.TbReSearch.Get(id).MaxLevel;

    public bool ReSearchIsUnlock(CfgReSearch row) => StatsSources.IsResearchOpen(row, ReSearchService.Inst.Data);

    /// <summary>It can rise, and there is ore for it.</summary>
    public bool CanPayReSearch(CfgReSearch row) =>
        !ReSearchIsMaxLevel(row.Id) && ReSearchIsUnlock(row) && GetPropsNum(PropsType.OreCube) >= row.ResourceCost.GetValue(GetReSearchLevel(row.Id) + 1);

    public long GetReSearchAdditionTime(long seconds) => ResearchTime.Shortened(seconds, IsBuyVipCard());

    /// <summary>Seconds left of the running research.</summary>
    public long GetReSearchCompleteTime() =>
        ResearchTime.Left(ReSearchService.Inst.Data, IsBuyVipCard(), TimeHelper.GetTimeStamp());

    public void InitReSearch()
    {
        RefReSearchAddition();
        Hear<SystemUnLockChange>(OnResearchOpen);
    }

    public void RefReSearchAddition() => RefreshStats(StatsSystem.Research);

    [Stats<ReSearchUpgradeEvent>(StatsSystem.Research)]
    void FillResearchStats(StatsEffects sum) => StatsSources.Research(sum, ReSearchService.Inst.Data, OpenSystems);

    void OnResearchOpen(SystemUnLockChange e)
    {
        if (e.SystemUnLockType == SystemUnLockType.Research) RefReSearchAddition();
    }

    public void RefReSearchRedPoint() => Badge(CheckResearchBadge).Ask();

    [Badge(PropsType.OreCube)]
    void CheckResearchBadge()
    {
        var isOpen = IsOpen(SystemUnLockType.Research);
        if (isOpen && IsReSearching())
        {
            var left = GetReSearchCompleteTime();
            if (left >= 1) Badge(CheckResearchBadge).AskIn(left);
            Show(RedDotMgr.ReSearch, left < 1);
            return;
        }
        Show(RedDotMgr.ReSearch, isOpen && TableMgr.Tables.TbReSearch.DataList.Exists(CanPayReSearch));
    }
}

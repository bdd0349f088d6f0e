using Cfg.Market;

namespace Halvost.Rules;

/// <summary>What the market's things cost and bring.</summary>
public static class MarketEconomy
{
    const int Whole = 10_000;

    /// <summary>For whoever owns the reward of a quest already.</summary>
    public const int PointsInstead = 200;

    static CfgMarketBase Base => TableMgr.Tables.TbMarketBase.Data;
    static CfgMarketWorkbench Bench(int type) => TableMgr.Tables.TbMarketWorkbench.Get(type);

    // ---- workbenches ----

    public static int WorkbenchLevel(this GameMarketData data, int type) => data.WorkbenchDatas.GetValueOrDefault(type).Level;
    public static int SiteState(this GameMarketData data, int type) => data.WorkbenchDatas.GetValueOrDefault(type).Sites;
    public static bool IsSiteOpen(this GameMarketData data, int type, int site) => (data.SiteState(type) & 1 << site) != 0;

    /// <summary>Sites that the level of a workbench allows; 0 while it is locked.</summary>
    public static int SiteCount(this GameMarketData data, int type) => data.WorkbenchLevel(type) is var level and > 0 ? Bench(type).SiteCount[level - 1] : 0;

    public static int OpenSites(this GameMarketData data, int type) => BitOperations.PopCount((uint)(data.SiteState(type) & (1 << data.SiteCount(type)) - 1));

    /// <summary>Whether the one before it is far enough.</summary>
    public static bool CanUnlock(this GameMarketData data, int type) => data.WorkbenchLevel(type) == 0 && data.WorkbenchLevel(type - 1) >= Bench(type).UnlockFrontLevel;

    public static bool IsAtTop(this GameMarketData data, int type) => data.WorkbenchLevel(type) >= Bench(type).UpgradeCost.Count;

    public static BigInteger UpgradeCost(this GameMarketData data, int type) => Bench(type).UpgradeCost[Math.Max(1, data.WorkbenchLevel(type)) - 1];

    /// <summary>Pays, and opens it. It has no site yet.</summary>
    public static bool UnlockWorkbench(this GameMarketData data, int type)
    {
        if (!data.CanUnlock(type) || !data.PayCoins(Bench(type).UnlockCost)) return false;
        data.WorkbenchDatas[type] = (1, 0);
        return true;
    }

    public static bool UpgradeWorkbench(this GameMarketData data, int type)
    {
        if (data.WorkbenchLevel(type) == 0 || data.IsAtTop(type) || !data.PayCoins(data.UpgradeCost(type))) return false;
        data.WorkbenchDatas[type] = (data.WorkbenchLevel(type) + 1, data.SiteState(type));
        return true;
    }

    public static bool OpenSite(this GameMarketData data, int type, int site)
    {
        if (site >= data.SiteCount(type) || data.IsSiteOpen(type, site)) return false;
        data.WorkbenchDatas[type] = (data.WorkbenchLevel(type), data.SiteState(type) | 1 << site);
        return true;
    }

    static bool PayCoins(this GameMarketData data, BigInteger cost)
    {
        if (data.Coins < cost) return false;
        data.Coins -= cost;
        return true;
    }

    // ---- abilities ----

    /// <param name="bench">Counts for prices and working times only.</param>
    public static int AbilityValue(this GameMarketData data, MarketAbility type, int bench = -1)
    {
        var sum = 0;
        foreach (var id in data.Ability)
            if (TableMgr.Tables.TbMarketAbility.GetOrDefault(id) is { } row && row.Type == type && (type > MarketAbility.CreateCutTime || row.ParamList.Contains(bench))) sum += row.Param;
        return sum;
    }

    public static bool Learn(this GameMarketData data, CfgMarketAbility ability)
    {
        if (data.Ability.Contains(ability.Id) || !data.PayCoins(ability.Cost)) return false;
        data.Ability.Add(ability.Id);
        return true;
    }

    public static int WorkerTotal(this GameMarketData data) => Math.Min(MarketPlaces.MostWorkers, data.AbilityValue(MarketAbility.WorkerNum) + 1);
    public static int ConsumerTotal(this GameMarketData data) => Math.Min(MarketPlaces.DeskPlaces, data.AbilityValue(MarketAbility.ConsumerNum) + 1);

    // ---- what a thing sells for, and how long it takes ----

    /// <summary>Coins for a sale; a locked workbench sells at its first price.</summary>
    public static BigInteger SalePrice(this GameMarketData data, int type) => data.SalePrice(type, Math.Max(1, data.WorkbenchLevel(type)));

    /// <summary>What it would be at another level.</summary>
    public static BigInteger SalePrice(this GameMarketData data, int type, int level) => Bench(type).Price[level - 1] * (data.AbilityValue(MarketAbility.PriceRatio, type) + Whole) / Whole;

    /// <summary>Seconds at the workbench.</summary>
    public static float WorkTime(this GameMarketData data, int type) => data.WorkTime(type, Math.Max(1, data.WorkbenchLevel(type)));

    /// <summary>What it would be at another level.</summary>
    public static float WorkTime(this GameMarketData data, int type, int level) => Math.Max(0, Bench(type).CreateTime[level - 1] - data.AbilityValue(MarketAbility.CreateCutTime, type)) / (float)Whole;

    public static float TakeTime => Base.TakeTaskTime / (float)Whole;

    /// <summary>Scene units a second.</summary>
    public static float ConsumerSpeed => Base.ConsumerBaseSpeed / (float)Whole;

    public static float WorkerSpeed(this GameMarketData data) =>
        (int)((long)Base.WorkerBaseSpeed * (data.AbilityValue(MarketAbility.WorkerMoveSpeed) + Whole) / Whole) / (float)Whole;

    // ---- quests ----

    public static (int Current, int Target) QuestProgress(this GameMarketData data, CfgMarketQuest quest) => quest.Type switch
    {
        MarketQuest.WorkbenchLevel => (data.WorkbenchLevel(quest.Param), quest.TargetValue),
        MarketQuest.WorkerNumOwned => (data.WorkerTotal(), quest.TargetValue),
        MarketQuest.ItemsSaleNum => (data.ItemSaleNum.GetValueOrDefault(quest.Param), quest.TargetValue),
        MarketQuest.AbilityCompleted => (data.Ability.Contains(quest.TargetValue) ? 1 : 0, 1),
        _ => (0, 0),
    };

    public static bool IsQuestOpen(this GameMarketData data, CfgMarketQuest quest) => quest.FrontId == 0 || data.CompletedQuestIds.Contains(quest.FrontId);

    public static bool CanClaim(this GameMarketData data, CfgMarketQuest quest) =>
        data.IsQuestOpen(quest) && !data.CompletedQuestIds.Contains(quest.Id) && data.QuestProgress(quest) is var (current, target) && current >= target;

    // ---- while nobody looks ----

    public static BigInteger OfflineMinuteCoins(this GameMarketData data)
    {
        BigInteger sum = 0;
        foreach (var (type, (level, _)) in data.WorkbenchDatas)
            if (level > 0) sum += data.SalePrice(type);
        return sum * Base.OfflineRewardsDelta / Whole;
    }

    /// <summary>Whole minutes that count; never below 0, should the clock have been set back.</summary>
    public static int OfflineMinutes(this GameMarketData data, long now) =>
        data.OfflineStartTime == 0 ? 0 : (int)(Math.Clamp(now - data.OfflineStartTime, 0, Base.OfflineMaxTime) / 60);

    public static BigInteger OfflineCoins(this GameMarketData data, long now) => data.OfflineMinutes(now) * data.OfflineMinuteCoins();

    public static BigInteger BonusCoins(this GameMarketData data) => Base.AdOfflineTime / 60 * data.OfflineMinuteCoins();

    public static BigInteger FlyChestCoins(this GameMarketData data)
    {
        BigInteger sum = 0;
        foreach (var (type, (level, _)) in data.WorkbenchDatas)
            if (level > 0) sum += data.UpgradeCost(type);
        return sum * Base.FlyBoxRewardsDelta / Whole;
    }
}

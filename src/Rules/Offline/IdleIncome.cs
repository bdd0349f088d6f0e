namespace Halvost.Rules;

/// <summary>What comes in by itself. It goes by the best stage, so whoever is thrown back loses nothing of it.</summary>
public static class IdleIncome
{
    public static CfgOfflineReward? Of(StageData stages) => Of(stages.MaxPassedStageIds.GetValueOrDefault((int)StageType.Main) + 1);

    public static CfgOfflineReward? Of(int mainStage)
    {
        var rows = TableMgr.Tables.TbOfflineReward.DataList;
        return rows.Find(row => row.Id >= mainStage) ?? rows.FirstOrDefault();
    }

    /// <summary>What an hour of income is worth that somebody gets as a present.</summary>
    public static BigInteger HourGold(StageData stages) => Of(stages)?.GoldPerMinute * 60 ?? 0;

    /// <summary>As many seconds as count.</summary>
    static long Counted(CfgOfflineReward income, long seconds) => Math.Clamp(seconds, 0, income.TimeMax);

    /// <summary>Whole minutes of so many seconds.</summary>
    public static int Minutes(CfgOfflineReward income, long seconds) => (int)(Counted(income, seconds) / 60);

    /// <summary>Chests that so many seconds bring, by their item.</summary>
    public static Dictionary<int, int> Chests(CfgOfflineReward income, long seconds)
    {
        var number = income.ItemCollectTime > 0 ? (int)(Counted(income, seconds) / income.ItemCollectTime) : 0;
        return number == 0 ? [] : income.ActivityChestId.ToDictionary(chest => TableMgr.Tables.TbProps.Get(PropsType.ActivityChest, chest)!.Id, _ => number);
    }

    /// <summary>They come with the chests.</summary>
    public static int Gems(CfgOfflineReward income, IDictionary<int, int> chests) => income.FreeGem * chests.Values.DefaultIfEmpty().Max();

    /// <summary>What a claim leaves for the next one: the minute or hour that has only begun.</summary>
    /// <param name="unit">Seconds of what is paid as a whole.</param>
    public static int Begun(CfgOfflineReward income, long seconds, int unit) => unit > 0 ? (int)(Counted(income, seconds) % unit) : 0;
}

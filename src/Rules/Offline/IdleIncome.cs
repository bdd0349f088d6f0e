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

    /// <summary>Whole minutes of so many seconds, as many as count.</summary>
    public static int Minutes(CfgOfflineReward income, long seconds) => (int)(Math.Clamp(seconds, 0, income.TimeMax) / 60);

    /// <summary>Chests that so many seconds bring, by their item.</summary>
    public static Dictionary<int, int> Chests(CfgOfflineReward income, long seconds)
    {
        var number = income.ItemCollectTime > 0 ? (int)(Math.Clamp(seconds, 0, income.TimeMax) / income.ItemCollectTime) : 0;
        return number == 0 ? [] : income.ActivityChestId.ToDictionary(chest => TableMgr.Tables.TbProps.Get(PropsType.ActivityChest, chest)!.Id, _ => number);
    }
}

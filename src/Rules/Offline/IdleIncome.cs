namespace Halvost.Rules;

/// <summary>What a main stage brings by itself.</summary>
public static class IdleIncome
{
    public static CfgOfflineReward? Of(int mainStage)
    {
        var rows = TableMgr.Tables.TbOfflineReward.DataList;
        return rows.Find(row => row.Id >= mainStage) ?? rows.FirstOrDefault();
    }

    /// <summary>What an hour of income is worth that somebody gets as a present.</summary>
    public static BigInteger HourGold(int mainStage) => Of(mainStage)?.GoldPerMinute * 60 ?? 0;

    /// <summary>Whole minutes of so many seconds, as many as count.</summary>
    public static int Minutes(CfgOfflineReward income, long seconds) => (int)(Math.Clamp(seconds, 0, income.TimeMax) / 60);

    /// <summary>Chests that so many seconds bring, by their item.</summary>
    public static Dictionary<int, int> Chests(CfgOfflineReward income, long seconds)
    {
        var number = income.ItemCollectTime > 0 ? (int)(Math.Clamp(seconds, 0, income.TimeMax) / income.ItemCollectTime) : 0;
        return number == 0 ? [] : income.ActivityChestId.ToDictionary(chest => TableMgr.Tables.TbProps.Get(PropsType.ActivityChest, chest)!.Id, _ => number);
    }
}

using System.Numerics;
using Cfg;
using Cfg.Output;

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
}

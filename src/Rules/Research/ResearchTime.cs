using Cfg.ReSearch;

namespace Halvost.Rules;

/// <summary>How long research takes, and what shortens it.</summary>
public static class ResearchTime
{
    const int CheapSeconds = 1200, Minute = 60, GemsPerMinute = 10;

    static CfgCommon Common => TableMgr.Tables.TbCommon.Data;

    /// <summary>Seconds that a level takes. The permanent card spares a fifth.</summary>
    public static long Of(CfgReSearch node, int level, bool hasVipCard) => Shortened(node.TimeCost.GetValue(level), hasVipCard);

    public static long Shortened(long seconds, bool hasVipCard) => hasVipCard ? seconds - (long)Math.Round(seconds * 0.2) : seconds;

    /// <summary>Seconds that the running research still takes; below 1 it is done.</summary>
    /// <param name="now">Unix seconds.</param>
    public static long Left(ReSearchData data, bool hasVipCard, long now)
    {
        var level = data.ReSearchData_.TryGetValue(data.ReSearchIngId, out var reached) ? reached : 0;
        return Of(TableMgr.Tables.TbReSearch.Get(data.ReSearchIngId), level + 1, hasVipCard) + data.ReSearchIngStarTime - now;
    }

    /// <summary>Gems that end it at once.</summary>
    /// <param name="left">Seconds.</param>
    public static int GemPrice(long left) =>
        Common.ReSearchSpeedGem + (left <= CheapSeconds ? 0 : GemsPerMinute * (int)MathF.Round((left - CheapSeconds) / (float)Minute));

    /// <summary>Tickets that end it; more would be lost.</summary>
    /// <param name="left">Seconds.</param>
    public static int Tickets(long left) => (int)((Math.Max(0, left) + Common.ResearchTicketSecond - 1) / Common.ResearchTicketSecond);
}

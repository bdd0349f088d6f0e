using Cfg.ReSearch;

namespace Halvost.Rules;

public static class ResearchTime
{
    /// <summary>Seconds that a level takes. The permanent card spares a fifth.</summary>
    public static long Of(CfgReSearch node, int level, bool hasVipCard) => Shortened(node.TimeCost.GetValue(level), hasVipCard);

    public static long Shortened(long seconds, bool hasVipCard) => hasVipCard ? seconds - (long)Math.Round(seconds * 0.2) : seconds;
}

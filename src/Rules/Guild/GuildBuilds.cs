namespace Halvost.Rules;

/// <summary>What a member may do for his guild in a day.</summary>
public static class GuildBuilds
{
    /// <summary>Experience that the people of a usual guild bring it in a day.</summary>
    public const int ExpADay = 410;

    /// <summary>Each build for gems costs more than the one before, up to a limit.</summary>
    /// <param name="built">Builds for gems that the player has made today.</param>
    public static int GemPrice(CfgCommon common, int built) =>
        common.GuildGemBuildCostIncre is [var step, var most] ? Math.Min(most, (int)common.GuildGemBuildCost.Num + built * step) : (int)common.GuildGemBuildCost.Num;
}

using Cfg.Equipment;

namespace Halvost.Rules;

/// <summary>How far the places of the merge board's equipment can be enhanced.</summary>
public static class Enhancing
{
    /// <summary>The level at which a place stops until it is broken through once more; none after its last time.</summary>
    /// <param name="breaks">How often it has been.</param>
    public static int? NextBreak(CfgEquipmentEnhance row, int place, int breaks)
    {
        var levels = row.BreakCost[place];
        return breaks < levels.Count ? levels.Keys.Order().ElementAt(Math.Max(0, breaks)) : null;
    }
}

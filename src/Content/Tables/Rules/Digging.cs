namespace Halvost.Content;

/// <summary>What tools dig out of the mine in the mean.</summary>
static class Digging
{
    // Blows that lead through a block of the mine, and the share of its finds that lie on the way: measured with the game's
    // rules and a player who takes what he sees and otherwise goes down.
    const double blowsOfBlock = 20, found = 0.6;

    /// <summary>Blows of a pickaxe that a tool is worth.</summary>
    public static int BlowsOf(PropsType tool) => tool switch { PropsType.Drill => 4, PropsType.Bomb => 5, _ => 1 };

    public static IEnumerable<(Drops Item, double Times)> Finds(CfgMine layer, double blows)
    {
        foreach (var grid in layer.MineGrids)
            if (grid.Item is { DropsId: > 0 } item) yield return (item, blows / blowsOfBlock * found * (grid.Interval.Min + grid.Interval.Max) / 2);
    }
}

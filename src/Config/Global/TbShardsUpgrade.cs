namespace Cfg.Global;

public sealed partial class TbShardsUpgrade
{
    /// <summary>The prices of the step from this level to the next; null at the top.</summary>
    public CfgShardsUpgrade? GetByLevel(int level)
    {
        foreach (var row in DataList)
        {
            if (row.LevelRange.IfInRange(level + 1))
                return row;
        }

        return null;
    }
}

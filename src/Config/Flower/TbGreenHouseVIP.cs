namespace Cfg.Flower;

public sealed partial class TbGreenHouseVIP
{
    /// <summary>The level that so much experience has led to; the last row is the top.</summary>
    /// <param name="currExp">Experience gathered within the level.</param>
    public CfgGreenHouseVIP GetByExp(int exp, out int currExp) => LevelWalk.Climb(DataList, row => row.Exp, exp, out currExp);
}

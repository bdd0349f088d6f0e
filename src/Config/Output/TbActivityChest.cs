namespace Cfg.Output;

public sealed partial class TbActivityChest
{
    const int flying = 5;

    /// <summary>The one that crosses the home screen. The game knows it by its number.</summary>
    public CfgActivityChest Flying => Get(flying);
}

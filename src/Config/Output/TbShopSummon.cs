namespace Cfg.Output;

public sealed partial class TbShopSummon
{
    /// <returns>Whether the top level is reached.</returns>
    public bool GetExpAndLv(int exp, out int lv, out int currExp, out int maxExp)
    {
        var isTop = LevelWalk.Find(DataList, row => row.Exp, exp, out var at, out currExp);
        at ??= DataList[0];
        lv = at.Level;
        maxExp = at.Exp;
        return isTop;
    }
}

namespace Cfg.Global;

public sealed partial class TbAdVip
{
    /// <param name="exp">Ads watched so far.</param>
    /// <returns>Whether the top level is reached.</returns>
    public bool GetExpAndLv(int exp, out int lv, out int currExp, out int maxExp, out CfgAdVip? cfgAdVip)
    {
        var isTop = LevelWalk.Find(DataList, row => row.Exp, exp, out cfgAdVip, out currExp);
        var shown = cfgAdVip ?? DataList[0];
        lv = shown.Id;
        maxExp = shown.Exp;
        return isTop;
    }
}

using System.Globalization;
using Cfg;
using Cfg.Global;

namespace Halvost.UI;

/// <summary>The level that grows with videos and blessings.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIAdVip : UIPopup<UIAdVipComps>
{
    const int TopText = 10002;

    /// <summary>"VIP 3", and what it adds.</summary>
    internal static (string Level, string[] Stats) Describe(out int exp, out int next)
    {
        TableMgr.Tables.TbAdVip.GetExpAndLv(DataMgr.Inst.Data.AdData.AllSeeAdCnt, out var level, out exp, out next, out var row);
        row ??= TableMgr.Tables.TbAdVip.DataList[^1];
        return ($"VIP {level.ToString(CultureInfo.InvariantCulture)}", [Stat(row.StatsType1, row.Addition1), Stat(row.StatsType2, row.Addition2)]);
    }

    static string Stat(StatsType type, int addition) => string.Create(CultureInfo.InvariantCulture, $"{L10nHelper.GetLanguage(TableMgr.Tables.TbStats.Get(type).Name)} <color=#2f8a2b>+{addition / 100}%</color>");

    protected override void OnRefresh()
    {
        base.OnRefresh();
        (Comps.mTmpVip.Value, var stats) = Describe(out var exp, out var next);
        for (var i = 0; i < stats.Length; i++) Comps.mTmpStatList[i].Value = stats[i];
        Comps.mSliderExp.Value = next > 0 ? (float)exp / next : 1;
        if (next > 0) Comps.mTmpExp.Write($"{exp}/{next}");
        else Comps.mTmpExp.Value = L10nHelper.GetLanguage(TopText) ?? "";
    }
}

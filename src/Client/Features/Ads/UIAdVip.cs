namespace Halvost.UI;

/// <summary>The rank that grows with blessings.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIAdVip : UIPopup<UIAdVipComps>
{
    const int RiseText = 5002006;

    /// <summary>"VIP 3", and what it adds; of a rank that adds nothing, how it rises.</summary>
    internal static (string Level, string Words) Describe(out int exp, out int next)
    {
        var row = StatsSources.BlessingRank(BattleBlessingsService.Inst.Data, out exp, out next);
        var stats = new[] { (row.StatsType1, row.Addition1), (row.StatsType2, row.Addition2) }.Where(stat => stat.Item2 > 0).Select(stat => Stat(stat.Item1, stat.Item2));
        return ($"VIP {row.Id.ToString(CultureInfo.InvariantCulture)}", string.Join("  ", stats.DefaultIfEmpty(L10nHelper.GetLanguage(RiseText))));
    }

    static string Stat(StatsType type, int addition) => string.Create(CultureInfo.InvariantCulture, $"{L10nHelper.GetLanguage(TableMgr.Tables.TbStats.Get(type).Name)} <color=#2f8a2b>+{addition / 100}%</color>");

    protected override void OnRefresh()
    {
        base.OnRefresh();
        (Comps.mTmpVip.Value, Comps.mTmpStats.Value) = Describe(out var exp, out var next);
        Comps.mSliderExp.Value = next > 0 ? (float)exp / next : 1;
        if (next > 0) Comps.mTmpExp.Write($"{exp}/{next}");
        else Comps.mTmpExp.Value = L10nHelper.Text(TextId.TopLevel);
    }
}

/*
 * Lists the rows of the trait table in a scrolling popup. OnRefresh hands each row to a
 * TraitGradleComps, whose Show draws the stat and one range for each grade.
 */
using Cfg.Trait;

namespace Halvost.UI;

/// <summary>Every line that flowers can roll, and what it is worth in each grade.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UICharacteristicGroupRule : UIPopup<UICharacteristicGroupRuleComps>
{
    protected override void OnRefresh()
    {
        base.OnRefresh();
        var rows = TableMgr.Tables.TbTraitEntry.DataList;
        Comps.mLVSRectContent.Show<TraitGradleComps>(rows.Count, (cell, i) => cell.Show(rows[i]));
    }
}

public sealed partial class TraitGradleComps
{
    public void Show(CfgTraitEntry row)
    {
        var stat = TableMgr.Tables.TbStats.Get(row.StatsType);
        SpriteLoadHelper.LoadSprite(mImgbg, row.BgPath);
        SpriteLoadHelper.LoadSprite(mImgIcon, stat.Icon);
        mTmptxt.Value = L10nHelper.Text(stat.Name);
        for (var i = 0; i < mTraitGradeRangeCompsRatioList.Count; i++)
        {
            var part = mTraitGradeRangeCompsRatioList[i];
            // Cells are reused for rows of different length, so each part is switched on or off
            // anew; parts beyond the row's last grade stay hidden.
            part.Root.SetActive(i < row.QualityInterval.Count);
            if (i >= row.QualityInterval.Count) continue;
            var range = row.QualityInterval[i];
            // Ratios are kept in hundredths of a percent: 1500 to 2700 reads 15~27%. Other values
            // are shown undivided.
            var (unit, sign) = row.IsRatio ? (100, "%") : (1, "");
            SpriteLoadHelper.LoadGrade(part.mImgGradle, range.Quality);
            part.mTmpAddition.Value = string.Create(CultureInfo.InvariantCulture, $"{range.ValueMin / unit}~{range.ValueMax / unit}{sign}");
        }
    }
}

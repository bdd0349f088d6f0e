/*
 * Shows the rows of TbStrategyRecommend that belong to the selected tab in a fixed set of cells.
 * Selecting a tab and changing the skill, pet or equipment in use both lead to RefreshPage, which
 * reads the tab's index anew.
 */
namespace Halvost.UI;

public sealed partial class UIStrategyRecommendComps : IFamilyBubble;

/// <summary>Line-ups that the game recommends, on a page for each time of a player's life.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIStrategyRecommend : UIWindow<UIStrategyRecommendComps>
{
    TabGroup pages = null!;

    protected override void OnCreate()
    {
        pages = new(Comps.mBtnLevelList, _ =>
        {
            RefreshPage();
            // Here and not in RefreshPage, so that a change of equipment redraws the page without
            // moving the list.
            Comps.mSRectStrategies.VerticalPosition = 1;
        });
        Comps.mBtnClose.onClick = Close;
    }

    protected override void OnRefresh()
    {
        Listen<UsingSkillChangeEvent>(_ => RefreshPage());
        Listen<UsingPetChangeEvent>(_ => RefreshPage());
        Listen<UsingEquipChangeEvent>(_ => RefreshPage());
        Comps.mTransStrategyInfoPanel.SetActive(false);
        // The page that he looked at last.
        pages.Select(Math.Max(0, pages.Index));
    }

    void RefreshPage()
    {
        var rows = TableMgr.Tables.TbStrategyRecommend.DataList.FindAll(row => row.Page == pages.Index);
        for (var i = 0; i < Comps.mStrategyRecCompsStrategyList.Count; i++)
        {
            // Cells beyond the rows are hidden, as they may still hold another page; rows beyond
            // the cells are not shown.
            Comps.mStrategyRecCompsStrategyList[i].Root.SetActive(i < rows.Count);
            if (i < rows.Count) Comps.mStrategyRecCompsStrategyList[i].Init(rows[i], Comps);
        }
    }
}

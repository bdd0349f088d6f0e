namespace Halvost.UI;

/// <summary>Every strategy of skills. One tap uses the skills of one.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UISkillStrategy : UIPopup<UISkillStrategyComps>
{
    protected override void OnRefresh()
    {
        base.OnRefresh();
        var rows = Cfg.TableMgr.Tables.TbSkillStrategy.DataList;
        for (var i = 0; i < Comps.mSkillStrategyCompsStrategyList.Count; i++)
        {
            var card = Comps.mSkillStrategyCompsStrategyList[i];
            card.Root.SetActive(i < rows.Count);
            if (i < rows.Count) card.Init(rows[i]);
        }
        Comps.mSRectStrategies.VerticalPosition = 1;
    }

    protected override void OnClose()
    {
        foreach (var card in Comps.mSkillStrategyCompsStrategyList) card.Reset();
    }
}

/*
 * Shows one hero's skills, grade, name, owned mark and figure, all looked up in the tables by the
 * id in Args on each refresh.
 */
namespace Halvost.UI;

/// <summary>A hero who can be won, with all that he will bring.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIPassCardLeaderInfo : UIPopup<UIPassCardLeaderInfoComps>
{
    public sealed record Args(int LeaderId) : WindowArgs<UIPassCardLeaderInfo>;

    protected override void OnRefresh()
    {
        base.OnRefresh();
        // The window has to be opened with Args; without them this throws.
        var leader = TableMgr.Tables.TbLeader.Get(Given<Args>()!.LeaderId);
        Comps.mLeaderSkillInfoCompsSkillInfo.Refresh(leader.Id, true);
        // Comes after Refresh, so that hiding the unlock tips has the last word.
        Comps.mLeaderSkillInfoCompsSkillInfo.mTransUnlockTips.SetActive(false);
        SpriteLoadHelper.LoadGrade(Comps.mImgQuality, leader.Quality);
        Comps.mTmpOwned.ShowOwned(TableMgr.Tables.TbProps.Get(PropsType.Leader, leader.Id)!);
        Comps.mTmpTitle.Value = L10nHelper.Text(leader.Name);
        TableMgr.Tables.TbUnitStyle.Get(leader.UnitStyleId).SetSpine(Comps.mSpineRole);
    }
}
